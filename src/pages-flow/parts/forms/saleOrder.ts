/*
 * Sets up the approvals of a sale order and of one exceeding the customer's cost control. Both
 * show the same component and the same fields; the second also loads the control and prepares its
 * lines against it. Neither declares form data.
 */
import { apiSaleOrderDetail, type SaleOrder } from '@/api/saleOrder'
import MaterialLines from '@/components/business/materials/material-lines/index.vue'
import { excessiveSaleLines, saleLines, saleOrderFields } from '@/composables/documents/saleOrder'
import { loadCostControl, type CostControl } from '@/composables/materials/costLimit'
import { PURCHASE_METHODS } from '@/composables/materials/materialLines'
import { defineAuditForm } from '../auditForm'

export const saleOrderForm = defineAuditForm({
  load: ({ businessKey: id }) => apiSaleOrderDetail({ id }),
  dictionaries: [PURCHASE_METHODS],
  fields(order, context) {
    const props = saleLines(order.saleOrderMaterialList, context)
    return saleOrderFields(order, { is: 'part', label: '', component: MaterialLines, props })
  },
  formData: 'none',
})

/** For an order that goes beyond the customer's cost control. */
export const saleOrderExcessForm = defineAuditForm<SaleOrder & { control: CostControl | null }>({
  async load({ businessKey: id, customerId = '' }) {
    const [reply, control] = await Promise.all([apiSaleOrderDetail({ id }), loadCostControl(customerId)])
    // A refusal is passed on as it is. An accepted reply without data stays empty, so no order is
    // made up of the control alone.
    return reply.status ? { ...reply, data: reply.data && { ...reply.data, control } } : reply
  },
  dictionaries: [PURCHASE_METHODS],
  fields(order, context) {
    // The control was stored on the order by load and may be null here.
    const props = excessiveSaleLines(order.saleOrderMaterialList, order.control, context)
    return saleOrderFields(order, { is: 'part', label: '', component: MaterialLines, props })
  },
  formData: 'none',
})
