/*
 * Sets up the approvals of a picking order and of one exceeding its allowance. They share the
 * loading and dictionaries but show the materials in different components. Neither declares form
 * data, so the order itself isn't sent back with a decision.
 */
import { apiPickingOrderInfo } from '@/api/pickingOrder'
import BlankingDetail from '@/components/business/materials/blanking-detail/index.vue'
import MaterialLines from '@/components/business/materials/material-lines/index.vue'
import { regionNameOf } from '@/composables/documents/delivery'
import { PICKING_DICTIONARIES, pickingLines, pickingOrderFields } from '@/composables/documents/pickingOrder'
import { defineAuditForm } from '../auditForm'

async function load({ businessKey: id }: { businessKey: string }) {
  const reply = await apiPickingOrderInfo({ id })
  // A refusal or an empty reply is passed on unchanged, since there is no region to look up.
  if (!reply.status || !reply.data) return reply
  // The order carries only the region's stored value, so its name is resolved before anything is
  // shown.
  return { ...reply, data: { ...reply.data, regionName: await regionNameOf(reply.data.receiverRegion) } }
}

export const pickingOrderForm = defineAuditForm({
  codes: ['PROJECT_MATERIAL_FORM_DEFAULT'],
  load,
  dictionaries: PICKING_DICTIONARIES,
  fields(order, context) {
    // The lines are prepared from the materials and the context, unlike the excess form, which
    // hands its component the order itself.
    const props = pickingLines(order.pickingOrderMaterials, context)
    return pickingOrderFields(order, { is: 'part', label: '', component: MaterialLines, props })
  },
  formData: 'none',
})

/** For an order that goes beyond what was meant for the site. */
export const pickingOrderExcessForm = defineAuditForm({
  codes: ['PROJECT_MATERIAL_EXCESS_FORM_DEFAULT'],
  load,
  dictionaries: PICKING_DICTIONARIES,
  fields: (order, { dictionary }) =>
    pickingOrderFields(order, { is: 'part', label: '', component: BlankingDetail, props: { order, dictionary } }),
  formData: 'none',
})
