/*
 * Declares how an acceptance record is loaded and laid out for its approvers; the decision carries
 * no form data.
 */
import { apiCheckDetail, type AcceptanceRecord } from '@/api/siteRecord'
import AcceptanceItem from '@/components/business/site/acceptance-item/index.vue'
import { acceptanceFields } from '@/composables/documents/acceptance'
import { defineAuditForm } from '../auditForm'

export const acceptanceForm = defineAuditForm<AcceptanceRecord>({
  // The task's businessKey serves as the record's id.
  load: ({ businessKey: id, projectId }) => apiCheckDetail({ id, projectId }),
  fields(item, { mode }) {
    // The component for the points receives the whole record.
    const props = { item, isDefaultShow: false, isDefaultShow1: false }
    return acceptanceFields(item, { mode, points: { is: 'part', label: '验收项', component: AcceptanceItem, props } })
  },
  formData: 'none',
})
