import { customerCanView } from '@/api/options'
import type { InspectionRecord } from '@/api/siteRecord'
import type { DocFields } from '../forms/docFields'

const CHECKS = [
  ['施工保护检查', 'Construction'],
  ['工艺工法检查', 'Technology'],
  ['材料检查', 'Material'],
] as const

const VERDICTS = [
  { label: '符合工期', value: 'MEET_THE_SCHEDULE' },
  { label: '不符合工期', value: 'NOT_MEETING_THE_SCHEDULE' },
]

/** With a list for every check, so that those without pictures have one as well. */
export function toInspection(record: InspectionRecord): InspectionRecord {
  const fields = CHECKS.flatMap(([, key]) => [`qualified${key}`, `unqualified${key}`] as const)
  return { ...record, ...Object.fromEntries(fields.map((field) => [field, record[field] ?? []])) }
}

export const inspectionFields = ({ taskInfoList = [] }: InspectionRecord): DocFields<InspectionRecord> => [
  { is: 'line', label: '巡检节点任务', value: taskInfoList.map(({ taskName }) => taskName).join('、') },
  { is: 'text', label: '巡检结果', key: 'inspectionResult', placeholder: '请输入巡检结果', max: 500 },
  ...CHECKS.map(([label, key]) => ({
    is: 'group' as const,
    label,
    fields: [
      { is: 'files' as const, label: '合格项', key: `qualified${key}` as const, accept: 'media' as const },
      { is: 'files' as const, label: '不合格项', key: `unqualified${key}` as const, accept: 'media' as const },
    ],
  })),
  { is: 'radio', label: '施工工期检查', key: 'durationInspection', options: VERDICTS },
  { is: 'panorama', label: '全景图', key: 'panorama', placeholder: '请输入您要展示的720全景地址' },
  { is: 'radio', label: '给不给客户看', key: 'customerCanLook', options: customerCanView },
]
