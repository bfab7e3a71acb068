import { roomCounts } from '../record/customerLabels'
import { isFilledIn, presentFields, type AnyDoc, type DocField, type PageFields } from './docFields'
import type { Check } from './useSubmit'

type Field = Exclude<DocField<AnyDoc>, { is: 'group' | 'list' | 'part' }>

export const isBlank = (value: unknown) => (Array.isArray(value) ? !value.length : !String(value ?? '').trim())

/** Whether there is nothing in it yet. A "no" is an answer, and so is a 0, but not to how many there are. */
function isOpen(field: Field, value: unknown) {
  switch (field.is) {
    case 'pick':
      return isBlank(field.code ?? field.text)
    case 'region':
      return isBlank(field.code)
    case 'people':
      return !field.people.length
    case 'number':
      return isBlank(value) || !Number.isFinite(Number(value)) || (!!field.whole && Number(value) < 1)
    case 'date':
    case 'moment':
      return !value
    case 'rooms':
      return !Object.values(roomCounts(value as string)).some(Number)
    default:
      return isBlank(value)
  }
}

const VERBS: Partial<Record<Field['is'], string>> = {
  line: '输入',
  text: '输入',
  number: '输入',
  phone: '输入',
  panorama: '输入',
  files: '上传',
}

/** The first field with a star that is still open, as a check that fails; in the order in which they are drawn. */
function findOpen(fields: PageFields<AnyDoc>, doc: object): Check | undefined {
  for (const { field } of presentFields(fields)) {
    const gap = gapIn(field, doc as Record<string, unknown>)
    if (gap) return gap
  }
}

function gapIn(field: PageFields<AnyDoc>[number] & object, doc: Record<string, unknown>): Check | undefined {
  if (field.is === 'slot' || field.is === 'part') return
  if (field.is === 'group') return findOpen([...field.fields, ...(field.more ?? [])], doc)
  if (field.is === 'list') {
    const records = (doc[field.key] ?? []) as never[]
    return records.map((record, index) => findOpen(field.fields(record, index), record)).find((gap) => gap)
  }
  const { label, required } = field
  const value = 'key' in field && field.key ? doc[field.key] : undefined
  if (!required || !isFilledIn(field) || !isOpen(field, value)) return
  return [false, required === true ? `请${VERBS[field.is] ?? '选择'}${label}` : required, label]
}

/** What the stars ask for. */
export function requiredChecks<Doc extends object>(fields: PageFields<Doc>, doc: Doc): Check[] {
  const gap = findOpen(fields as PageFields<AnyDoc>, doc)
  return gap ? [gap] : []
}
