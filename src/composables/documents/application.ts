import type { OtherAuditContent } from '@/api/otherAudit'
import type { DocFields } from '../forms/docFields'

/** An application, with the names of the processes in which it can be approved, once they are known. */
export const applicationFields = (processNames?: string[]): DocFields<OtherAuditContent> => [
  {
    is: 'choice',
    label: '流程名称',
    required: true,
    key: 'name',
    options: (processNames ?? []).map((name) => ({ label: name, value: name })),
    hint: processNames?.length === 0 ? '公司尚未设置此类审核流程，请联系系统管理员' : undefined,
  },
  { is: 'text', label: '申请事项', required: true, key: 'content', placeholder: '请输入申请事项', max: 500 },
  { is: 'files', label: '附件', key: 'attachmentList', accept: 'all' },
]
