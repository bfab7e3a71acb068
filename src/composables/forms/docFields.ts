import type { UploadedFile } from '@/api/file'
import type { KitOption } from '@/core/kit'

/** The fields of a document that hold such a value. */
type KeyOf<Doc, Value> = {
  [Key in keyof Doc & string]-?: NonNullable<Doc[Key]> extends Value ? Key : never
}[keyof Doc & string]

interface Row {
  label: string
  /** Draws the star; what is missing is said by the form's checks. */
  required?: boolean
  disabled?: boolean
  placeholder?: string
}

/** One entry of a document form. Whatever is truly special is drawn by the page, in the slot of that name. */
export type DocField<Doc> =
  | (Row & { is: 'line'; key: KeyOf<Doc, string>; max?: number })
  | (Row & { is: 'text'; key: KeyOf<Doc, string>; max?: number; note?: string })
  | (Row & { is: 'number'; key: KeyOf<Doc, string | number>; unit?: string })
  | (Row & { is: 'radio'; key: KeyOf<Doc, KitOption['value']>; options: KitOption[] })
  | (Row & { is: 'choice'; key: KeyOf<Doc, string | number>; options: KitOption<string | number>[] })
  /** In milliseconds. */
  | (Row & { is: 'date'; key: KeyOf<Doc, number>; from?: number; to?: number })
  /** Opens a page on which something is chosen. */
  | (Row & { is: 'pick'; text: string; pick: () => unknown })
  | (Row & { is: 'photos'; key: KeyOf<Doc, UploadedFile[]>; hint?: string; watermark?: string; about?: string })
  /** The address of a panorama, typed or scanned. */
  | (Row & { is: 'panorama'; key: KeyOf<Doc, string> })
  | { is: 'slot'; name: string }

/** Entries may be left out by a condition. */
export type DocFields<Doc> = (DocField<Doc> | false | '' | null | undefined)[]
