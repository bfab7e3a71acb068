import { apiPickingOrderInfo } from '@/api/pickingOrder'
import MaterialLines from '@/components/business/material-lines/index.vue'
import { regionNameOf } from '@/composables/documents/delivery'
import { PICKING_DICTIONARIES, pickingLines, pickingOrderFields } from '@/composables/documents/pickingOrder'
import { defineAuditForm } from '../auditForm'

async function load({ businessKey: id }: { businessKey: string }) {
  const reply = await apiPickingOrderInfo({ id })
  if (!reply.status || !reply.data) return reply
  return { ...reply, data: { ...reply.data, regionName: await regionNameOf(reply.data.receiverRegion) } }
}

export const BaitingAuditForm = defineAuditForm({
  codes: ['PROJECT_MATERIAL_FORM_DEFAULT'],
  load,
  dictionaries: PICKING_DICTIONARIES,
  fields: (order, context) =>
    pickingOrderFields(order, {
      is: 'part',
      label: '',
      component: MaterialLines,
      props: pickingLines(order.pickingOrderMaterials, context),
    }),
  formData: 'none',
})
