/*
 * Sets up the approvals of two kinds of material returns, from a site and from a customer. Both
 * reshape their record with toReturn and share the lines component and field builder; they differ
 * in wording, prices and the order they link to. Neither declares form data: changes go through
 * saveReturn instead.
 */
import { apiPickingOrderReturnInfo } from '@/api/pickingOrder'
import { apiSaleOrderReturnInfo } from '@/api/saleOrder'
import { returnFields, saveReturn, toReturn } from '@/composables/documents/materialReturn'
import { push } from '@/core/navigation'
import { defineAuditForm } from '../auditForm'
import ReturnLines from '../ReturnLines.vue'

/** Auxiliary materials that a site sends back. */
export const pickingReturnForm = defineAuditForm({
  codes: ['PICKING_ORDER_RETURN_FORM_DEFAULT'],
  load: ({ businessKey: id }) => apiPickingOrderReturnInfo({ id }),
  toDoc: toReturn,
  fields(doc, { readOnly, task: { projectId = '' } }) {
    // Prices are requested for this kind of return only.
    const props = { doc, title: '退料信息', quantityLabel: '本次退料', readOnly, showsPrices: true }
    return returnFields(doc, 'picking', {
      materials: { is: 'part', label: '', component: ReturnLines, props },
      // Navigation happens when the callback is called; the project's id comes from the task, not
      // from the return.
      openOrder: () => push('work-site-material-bill', { type: 'view', id: doc.pickingOrderId, projectId }),
    })
  },
  formData: 'none',
  update: saveReturn,
})

/** Main materials that a customer sends back. */
export const saleReturnForm = defineAuditForm({
  codes: ['SALE_ORDER_RETURN_FORM_DEFAULT'],
  load: ({ businessKey: id }) => apiSaleOrderReturnInfo({ id }),
  toDoc: toReturn,
  fields(doc, { readOnly }) {
    const props = { doc, title: '退货信息', quantityLabel: '本次退货', readOnly }
    return returnFields(doc, 'sale', {
      materials: { is: 'part', label: '', component: ReturnLines, props },
      // This page is opened with the sale order's id, not the id of the return.
      openOrder: () => push('material-selection-ordering-info', { id: doc.saleOrderId }),
    })
  },
  formData: 'none',
  update: saveReturn,
})
