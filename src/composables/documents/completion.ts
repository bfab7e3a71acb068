/*
 * Prepares a project's completion for its form and lists the rows, where a given `approvals` row
 * also changes the label of the attachments.
 */
import type { ProjectCompletion } from '@/api/project'
import { formatDate } from '@/core/date'
import type { DocField, DocFields } from '../forms/docFields'

/**
 * Makes a copy, so the stored record keeps its own date. The date row prints `completedDt` as it
 * stands and relies on this formatting.
 */
export const toCompletion = (stored: ProjectCompletion): ProjectCompletion => ({
  ...stored,
  completedDt: formatDate(stored.completedDt),
})

/** `approvals` tells its approvers what is still open on the site. */
export const completionFields = (
  { completedDt }: ProjectCompletion,
  approvals?: DocField<ProjectCompletion>,
): DocFields<ProjectCompletion> => [
  { is: 'line', label: '竣工日期', value: completedDt },
  approvals,
  { is: 'text', label: '备注', key: 'remark', placeholder: '请输入备注', max: 300 },
  { is: 'files', label: approvals ? '附件' : '上传附件', key: 'attachmentList', accept: 'all', size: 300 },
]
