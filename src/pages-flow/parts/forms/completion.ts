/*
 * Sets up the approval of a project's completion, placing the state of the site's approvals among
 * the completion's own fields.
 */
import { apiProjectCompletedInfo } from '@/api/project'
import { completionFields, toCompletion } from '@/composables/documents/completion'
import { defineAuditForm } from '../auditForm'
import OpenApprovals from '../OpenApprovals.vue'

export const completionForm = defineAuditForm({
  load: ({ businessKey: id }) => apiProjectCompletedInfo({ id }),
  toDoc: toCompletion,
  fields: (completion) => {
    // The embedded part gets the project's id, not the completion record.
    const { projectId } = completion
    return completionFields(completion, {
      is: 'part',
      label: '工地审批情况',
      component: OpenApprovals,
      props: { projectId },
    })
  },
  formData: 'wholeRecord',
})
