import type { StopResumeRecord } from '@/api/siteRecord'
import type { DocFields, FieldContext } from '../forms/docFields'

export const STOP_REASONS = 'root_erp_project_stop_work_reason'

export const workStopFields = (_: StopResumeRecord, { dictionary }: FieldContext): DocFields<StopResumeRecord> => [
  { is: 'choice', label: '停工原因', required: true, key: 'reason', options: dictionary(STOP_REASONS) },
  { is: 'date', label: '停工日期', required: true, key: 'stopReturnDate', from: Date.now() },
  { is: 'text', label: '停工说明', required: true, key: 'description', placeholder: '输入停工说明', max: 500 },
  { is: 'files', label: '图片', key: 'attachments' },
]
