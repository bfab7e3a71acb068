import { apiRectificationDetail, type RectificationNotice } from '@/api/siteRecord'
import { customerCanView, customerSignatureNeed } from '@/composables/record/projectPanels'
import { formatDate } from '@/core/date'
import { defineAuditForm, joinNames } from '../auditForm'

export const RectificationForm = defineAuditForm<RectificationNotice>({
  load: ({ businessKey }) => apiRectificationDetail(businessKey),
  rows: (notice, { customerConfirmSignature }) => [
    { label: '整改节点任务', kind: 'text', value: joinNames((notice.taskInfoList ?? []).map(({ name }) => name)) },
    { label: '处理交期', kind: 'text', value: formatDate(notice.rectificationDate, 'yyyy/MM/dd') },
    {
      label: '整改人',
      kind: 'text',
      value: joinNames((notice.receiverList ?? []).map(({ receiverName }) => receiverName)),
    },
    ...(notice.rectificationItemList ?? []).map((item, index) => ({
      label: `整改项${index + 1}`,
      kind: 'group' as const,
      folds: true,
      rows: [
        { kind: 'text' as const, value: item.beforeContent },
        { kind: 'media' as const, value: item.beforeAttachmentList },
        { kind: 'text' as const, value: `整改后：${item.afterContent ?? ''}` },
        { kind: 'media' as const, value: item.afterAttachmentList },
      ],
    })),
    { label: '需要客户签字确认', kind: 'radio', value: customerConfirmSignature, options: customerSignatureNeed },
    { label: '给不给客户看', kind: 'radio', value: notice.customerCanLook ?? false, options: customerCanView },
  ],
  formData: 'wholeRecord',
})
