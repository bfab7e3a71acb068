import type { ReceiptPlanEntry } from '@/api/contract'
import type { ContractTemplate, ContractTemplateField } from '@/api/electronicContract'
import type { ReceiptRatioType } from '@/core/receiptPlan'
import { withoutNulls } from '@/core/reply'

/** A value that the contract asks for. */
export interface ParameterField {
  code: string
  label: string
  type: string
  required: boolean
  disabled: boolean
  placeholder?: string
}

export interface ParameterGroup {
  groupName: string
  fields: ParameterField[]
}

/** An instalment; what the user changes in it stands in the row itself. */
export interface TemplatePlanRow {
  /** Its place in the template, by which the pages name it. */
  index: number
  order: number
  planNum: string
  planNumName: string
  receiptNode: string
  receiptRatio: string
  receiptRatioType: ReceiptRatioType
  planAmount: string
}

const PLAN = 'planList'
const PLAN_GROUP = '收款计划'
const SEAL_PLACE = '签章位置'
const PLAN_CELL = /^(planNum|receiptRatio|planAmount|receiptNode|lastPayment)-(\d+)$/

/** Which cell of the receipt plan is printed at a place. */
export function planCellOf({ code, format = '' }: ContractTemplateField) {
  const [, key, index] = (code === PLAN && PLAN_CELL.exec(format)) || []
  return key
    ? { key: key as 'planNum' | 'receiptRatio' | 'planAmount' | 'receiptNode' | 'lastPayment', index: Number(index) }
    : null
}

/** The template's places as they are stored; null when they can't be read. */
export function readPlaces(jsonContent: ContractTemplate['jsonContent']): ContractTemplateField[] | null {
  if (Array.isArray(jsonContent)) return jsonContent
  try {
    const places: unknown = JSON.parse(jsonContent ?? '')
    return Array.isArray(places) ? places : null
  } catch {
    return null
  }
}

/** In which form a value is printed where it says most. */
const FULL_FORMS: Partial<Record<string, string>> = { date: 'full', money: 'number' }

const AMOUNTS: ParameterField[] = [
  { code: 'contractAmount', label: '合同总金额', type: 'money', required: true, disabled: false },
  { code: 'discountAmount', label: '优惠金额', type: 'money', required: true, disabled: false },
  { code: 'receivableAmount', label: '应收金额', type: 'money', required: true, disabled: true },
]
const isAmount = (code: string) => AMOUNTS.some((field) => field.code === code)

function parameterOf(code: string, places: ContractTemplateField[]) {
  const [first] = places as [ContractTemplateField]
  const { type = 'text' } = first
  const form = FULL_FORMS[type]
  const full = places.find(({ format }) => (format || undefined) === form)
  // Money that is only printed in words follows from other values.
  if (type === 'money' && !full) return
  const { label, lebel, required, disabled = false, placeholder } = (form && full) || first
  const groupName = (full ?? first).group1 || '其他信息'
  const field: ParameterField = {
    code,
    label: label || lebel || code,
    type,
    required: required === true || isAmount(code),
    disabled: disabled || code === 'receivableAmount',
    placeholder,
  }
  return { groupName, field }
}

function groupsOf(places: ContractTemplateField[]) {
  const asked = places.filter(
    ({ code, group1, group2 }) => code && code !== PLAN && ![group1, group2].includes(SEAL_PLACE),
  )
  const groups = new Map<string, ParameterField[]>()
  const add = (groupName: string, field: ParameterField) =>
    groups.set(groupName, [...(groups.get(groupName) ?? []), field])
  for (const code of new Set(asked.map((place) => place.code!))) {
    const parameter = parameterOf(
      code,
      asked.filter((place) => place.code === code),
    )
    if (parameter) add(parameter.groupName, parameter.field)
  }
  const known = [...groups.values()].flat().map(({ code }) => code)
  for (const field of AMOUNTS) if (!known.includes(field.code)) add(PLAN_GROUP, field)
  return [...groups].map(([groupName, fields]): ParameterGroup => ({ groupName, fields }))
}

const textOf = (value: string | number | undefined) => String(value ?? '')

function planRowOf(entry: Partial<ReceiptPlanEntry>, index: number): TemplatePlanRow {
  const { planNum, receiptRatioType = 'ratio' } = entry
  return {
    index,
    order: Number.isFinite(planNum && Number(planNum)) ? Number(planNum) : index,
    planNum: textOf(planNum),
    planNumName: textOf(entry.planNumName),
    receiptNode: textOf(entry.receiptNode),
    receiptRatio: textOf(entry.receiptRatio ?? undefined),
    receiptRatioType,
    planAmount: textOf(entry.planAmount),
  }
}

/** The template's instalments; what it leaves open may stand as a sample at the place where it is printed. */
function planRowsOf(planList: ReceiptPlanEntry[], places: ContractTemplateField[]) {
  const rows = new Map(planList.map((entry, index) => [index, planRowOf(entry, index)]))
  for (const place of places) {
    const { key, index = 0 } = planCellOf(place) ?? {}
    if (!key || key === 'lastPayment') continue
    const sample = textOf(place.mock || place.value)
    if (key === 'receiptNode' && !sample) continue
    const row = rows.get(index) ?? planRowOf({}, index)
    row[key] ||= key === 'receiptRatio' ? sample.replaceAll('%', '') : sample
    rows.set(index, row)
  }
  return [...rows.values()].sort((one, other) => one.order - other.order)
}

/** What a contract of the template asks for, and in which parts it is paid. */
export function parseTemplate({ jsonContent, planList = [] }: Pick<ContractTemplate, 'jsonContent' | 'planList'>) {
  const places = withoutNulls(readPlaces(jsonContent) ?? [])
  return { groups: groupsOf(places), planRows: planRowsOf(planList, places) }
}
