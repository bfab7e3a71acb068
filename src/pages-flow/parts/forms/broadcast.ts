/*
 * Sets up the approval of a site broadcast: the detail fetched by business key is reshaped by
 * toBroadcast before broadcastFields displays it, and four named properties form its data.
 */
import { apiBroadcastDetail } from '@/api/siteRecord'
import { broadcastFields, toBroadcast } from '@/composables/documents/broadcast'
import { defineAuditForm } from '../auditForm'

export const broadcastForm = defineAuditForm({
  codes: ['PROJECT_BROADCAST_FORM_DEFAULT'],
  load: ({ businessKey }) => apiBroadcastDetail(businessKey),
  toDoc: toBroadcast,
  fields: broadcastFields,
  formData: ['id', 'content', 'attachmentList', 'visible'],
  status: ({ status }) => status,
})
