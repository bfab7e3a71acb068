/*
 * Describes the form of a site inspection and prepares stored records for it. `CHECKS` ties each
 * subject to two fields of the record, one for what passed and one for what failed, and both
 * `toInspection` and `inspectionFields` are driven by it. A record goes through `toInspection`
 * first, so that each of those fields holds a list when the form reads it. A further subject
 * therefore belongs in `CHECKS`, with names of fields that the record has.
 */
import { customerCanView } from '@/api/options'
import type { InspectionRecord } from '@/api/siteRecord'
import type { DocFields, FieldContext } from '../forms/docFields'

/**
 * Leaves out when and by whom the record was made, so an inspection that isn't stored yet fits the
 * type too.
 */
export type Inspection = Omit<InspectionRecord, 'createTime' | 'creator' | 'creatorId'>

/** What an inspection looks at, with the heading that its report has. */
export const CHECKS = [
  {
    label: '施工保护检查',
    heading: '【施工保护检查】',
    passed: 'qualifiedConstruction',
    failed: 'unqualifiedConstruction',
  },
  {
    label: '工艺工法检查',
    heading: '【工艺工法检查】',
    passed: 'qualifiedTechnology',
    failed: 'unqualifiedTechnology',
  },
  { label: '材料检查', heading: '【施工材料检查】', passed: 'qualifiedMaterial', failed: 'unqualifiedMaterial' },
] as const

/**
 * The form offers these as the choices for `durationInspection`; the values are what the record
 * holds.
 */
export const VERDICTS = [
  { label: '符合工期', value: 'MEET_THE_SCHEDULE' },
  { label: '不符合工期', value: 'NOT_MEETING_THE_SCHEDULE' },
]

export const DEFAULT_REPORT = '尊敬的业主：您好！今日巡检情况如下，请查收！有任何疑问可以随时和我沟通，祝您生活愉快！'

/** With a list for every check, so that those without pictures have one as well. */
export function toInspection<Stored extends Inspection>(record: Stored): Stored {
  // Three checks with two fields each give six names. A list that is there is kept, even an empty
  // one; null and undefined become `[]`.
  const fields = CHECKS.flatMap(({ passed, failed }) => [passed, failed])
  return { ...record, ...Object.fromEntries(fields.map((field) => [field, record[field] ?? []])) }
}

interface Context extends Pick<FieldContext, 'mode'> {
  /** Missing where the nodes stand fast. */
  chooseNodes?: () => unknown
}

/**
 * The mode changes only two labels. Whether the nodes can be changed depends on `chooseNodes`
 * alone.
 */
export function inspectionFields(
  { taskInfoList = [] }: Inspection,
  { mode, chooseNodes }: Context,
): DocFields<Inspection> {
  const isApproved = mode === 'approve'
  const nodes = taskInfoList.map(({ taskName }) => taskName)
  // Shared by the six picture fields, which add their own label and key. `about` joins the node
  // names with commas, whereas the form shows them joined by `、`.
  const files = { is: 'files', accept: 'media', watermark: 'inspection', about: nodes.join() } as const
  return [
    {
      is: 'pick',
      label: isApproved ? '巡检节点任务' : '巡检节点',
      required: true,
      text: nodes.join('、'),
      disabled: !chooseNodes,
      // Calls through a function of its own, because `chooseNodes` may be undefined; the field is
      // disabled in that case.
      pick: () => chooseNodes?.(),
    },
    { is: 'text', label: '巡检结果', key: 'inspectionResult', placeholder: '请输入巡检结果', max: 500 },
    ...CHECKS.map(({ label, passed, failed }) => ({
      is: 'group' as const,
      label,
      fields: [
        { ...files, label: '合格项', key: passed },
        { ...files, label: '不合格项', key: failed },
      ],
    })),
    {
      is: 'radio',
      label: isApproved ? '施工工期检查' : '工期检查',
      required: true,
      key: 'durationInspection',
      options: VERDICTS,
    },
    { is: 'panorama', label: '全景图', key: 'panorama', placeholder: '请输入您要展示的720全景地址' },
    { is: 'radio', label: '给不给客户看', key: 'customerCanLook', options: customerCanView },
  ]
}
