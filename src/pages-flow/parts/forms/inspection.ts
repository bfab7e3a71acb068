import { apiInspectionInfo, type InspectionRecord } from '@/api/siteRecord'
import ScanCodeInput from '@/components/ScanCodeInput/index.vue'
import { customerCanView } from '@/composables/record/projectPanels'
import { defineAuditForm, joinNames } from '../auditForm'

const CHECKS = [
  ['施工保护检查', 'Construction'],
  ['工艺工法检查', 'Technology'],
  ['材料检查', 'Material'],
] as const

const VERDICTS = [
  { label: '符合工期', value: 'MEET_THE_SCHEDULE' },
  { label: '不符合工期', value: 'NOT_MEETING_THE_SCHEDULE' },
]

export const InspectionAuditForm = defineAuditForm<InspectionRecord>({
  codes: ['PROJECT_INSPECTION_FORM_DEFAULT'],
  load: ({ businessKey }) => apiInspectionInfo(businessKey),
  derive(record) {
    const fields = CHECKS.flatMap(([, key]) => [`qualified${key}`, `unqualified${key}`] as const)
    return { ...record, ...Object.fromEntries(fields.map((field) => [field, record[field] ?? []])) }
  },
  rows: ({ taskInfoList }) => [
    { label: '巡检节点任务', kind: 'text', value: joinNames((taskInfoList ?? []).map(({ taskName }) => taskName)) },
    { label: '巡检结果', kind: 'textarea', bind: 'inspectionResult', placeholder: '请输入巡检结果', max: 500 },
    ...CHECKS.map(([label, key]) => ({
      label,
      kind: 'group' as const,
      rows: [
        { label: '合格项', kind: 'media' as const, bind: `qualified${key}` as const },
        { label: '不合格项', kind: 'media' as const, bind: `unqualified${key}` as const },
      ],
    })),
    { label: '施工工期检查', kind: 'radio', bind: 'durationInspection', options: VERDICTS },
    {
      label: '全景图',
      kind: 'custom',
      component: ScanCodeInput,
      bind: 'panorama',
      props: { placeholder: '请输入您要展示的720全景地址' },
    },
    { label: '给不给客户看', kind: 'radio', bind: 'customerCanLook', options: customerCanView },
  ],
  formData: 'wholeRecord',
})
