import type { AuditType } from '@/api/approval'
import type { KitOption } from '@/core/kit'

/** What has to be settled before a site is done. */
export const SITE_AUDIT_TYPES: KitOption<AuditType>[] = [
  { value: 'RECEIPT', label: '收款审核' },
  { value: 'CONTRACT', label: '合同审核' },
  { value: 'REQ_FUND', label: '请款审核' },
  { value: 'PROJECT_MODIFY', label: '项目变更审核' },
  { value: 'RECTIFICATION', label: '整改审核' },
]
export const ALL_SITE_AUDIT_TYPES = SITE_AUDIT_TYPES.map(({ value }) => value)
