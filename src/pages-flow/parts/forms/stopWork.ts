import { apiStopReturnWorkInfo, type StopResumeRecord } from '@/api/siteRecord'
import { defineAuditForm } from '../auditForm'

const REASONS = 'root_erp_project_stop_work_reason'

export const LockoutAuditForm = defineAuditForm<StopResumeRecord>({
  codes: ['STOP_WORK_FORM_DEFAULT'],
  load: ({ businessKey }) => apiStopReturnWorkInfo(businessKey),
  dictionaries: [REASONS],
  rows: (_, { dictionary }) => [
    { label: '停工原因', required: true, kind: 'picker', bind: 'reason', options: dictionary(REASONS) },
    { label: '停工日期', required: true, kind: 'date', bind: 'stopReturnDate', from: Date.now() },
    {
      label: '停工说明',
      required: true,
      kind: 'textarea',
      bind: 'description',
      placeholder: '输入停工说明',
      max: 500,
    },
    { label: '图片', kind: 'images', bind: 'attachments' },
  ],
  checks: ({ reason, stopReturnDate, description }) => [
    [reason, '请选择停工原因'],
    [stopReturnDate, '请选择停工日期'],
    [description, '请填写停工说明'],
  ],
  formData: ['id', 'reason', 'stopReturnDate', 'description', 'attachments'],
})
