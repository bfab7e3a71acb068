/*
 * Sets up the approval of a dispatch, whose chosen designers are saved by a call of their own.
 */
import { dispatchFields, loadDispatchToApprove, saveDesigners } from '@/composables/documents/dispatch'
import { defineAuditForm } from '../auditForm'

export const dispatchForm = defineAuditForm({
  load: ({ businessKey, customerId }) => loadDispatchToApprove(businessKey, customerId),
  fields: dispatchFields,
  async saveFirst(dispatch) {
    const reply = await saveDesigners(dispatch)
    // A refusal without a message gets a fallback, so the approver still learns what failed.
    return reply.status ? reply : { ...reply, message: reply.message || '更新设计师失败' }
  },
  formData: ({ id, designers }) => ({
    id,
    designerList: designers.map((designer) => ({ ...designer, userType: 'DESIGNER', projectMemberReviewId: id })),
  }),
})
