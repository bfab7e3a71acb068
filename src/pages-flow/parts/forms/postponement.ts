/*
 * Sets up the approval of a task's postponement. Edits run through explainDelay, which can adapt
 * the document, and the listed properties, task and node ids included, form the data.
 */
import { apiProjectTaskDelayDetail } from '@/api/siteRecord'
import { DELAY_REASONS, explainDelay, postponementFields } from '@/composables/documents/postponement'
import { defineAuditForm } from '../auditForm'

export const postponementForm = defineAuditForm({
  codes: ['PROJECT_TASK_DELAY_FORM_DEFAULT'],
  load: ({ businessKey: id }) => apiProjectTaskDelayDetail({ id }),
  dictionaries: [DELAY_REASONS],
  fields: postponementFields,
  onEdit: explainDelay,
  formData: ['id', 'nodeId', 'taskId', 'delayType', 'delayDay', 'delayReason', 'content', 'visible', 'attachmentList'],
})
