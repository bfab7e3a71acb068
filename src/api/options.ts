import type { KitOption } from '@/core/kit'

/** What the user chooses among, for fields that several kinds of records have. */

export const trueOrFalse: KitOption<boolean>[] = [
  { label: '是', value: true },
  { label: '否', value: false },
]
/** Whether the customer may see a record, for records that keep a boolean … */
export const customerCanView: KitOption<boolean>[] = [
  { label: '给', value: true },
  { label: '不给', value: false },
]
/** … and for those that keep a number. */
export const customerCanViewNumber: KitOption<number>[] = [
  { label: '给', value: 1 },
  { label: '不给', value: 0 },
]
export const customerSignatureNeed: KitOption<number>[] = [
  { label: '需要', value: 1 },
  { label: '不需要', value: 0 },
]
