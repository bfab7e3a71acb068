import type { Component } from 'vue'
import type { WorkflowAuditConfig } from '@/api/approval'
import type { DictItem } from '@/api/dictionary'
import type { UploadedFile } from '@/api/file'
import type { RoomKind } from '../record/customerLabels'
import type { PhoneOwner } from '../record/revealPhone'
import type { KitOption, Tone } from '@/core/kit'

/** What the fields of a document may depend on besides the document. */
export interface FieldContext {
  /** "reEdit": sent back to its initiator by its approval; "approve": lies before its approvers. */
  mode: 'new' | 'change' | 'reEdit' | 'approve'
  /** How such documents are approved for the customer; missing when they aren't, and until it is known. */
  config?: Partial<WorkflowAuditConfig>
  /** The entries of a dictionary that the form has named. */
  dictionary: (type: string) => DictItem[]
}

/** The fields of a document that hold such a value. */
type KeyOf<Doc, Value> = {
  [Key in keyof Doc & string]-?: NonNullable<Doc[Key]> extends Value ? Key : never
}[keyof Doc & string]

interface Row {
  /** Nothing is drawn for an empty one. */
  label: string
  /** Draws the star, and lets nothing pass that lacks it: a text is what the user is told then in place of the usual. */
  required?: boolean | string
  /** Shown as text, though the rest can be edited. */
  disabled?: boolean
  placeholder?: string
  /** A line below it. */
  hint?: string
  /** What a sign beside the label tells. */
  help?: string
}

/** Edits a field of the document, or shows a value that nobody edits here. */
type Holds<Doc, Value> =
  { key: KeyOf<Doc, Value>; value?: undefined } | { key?: undefined; value: Value | null | undefined }

type Item<List> = NonNullable<List> extends readonly (infer Entry extends object)[] ? Entry : never

/** The same fields for every record in a list of the document's. */
type ListField<Doc> = {
  [Key in KeyOf<Doc, object[]>]: {
    is: 'list'
    key: Key
    fields: (item: Item<Doc[Key]>, index: number) => DocFields<Item<Doc[Key]>>
    /** Lets other fields of a record follow the one that the user has just changed. */
    onEdit?: (item: Item<Doc[Key]>, field: keyof Item<Doc[Key]> & string) => void
    /** Heads each record; with `folds` a tap on it puts the record away. */
    heading?: (item: Item<Doc[Key]>, index: number) => string
    folds?: boolean
    /** So many short fields stand beside each other. */
    columns?: number
    /**
     * The button that adds a record, up to so many. They can be taken away again, once `removing` has been answered:
     * all but the first, and with `optional` that too.
     */
    add?: {
      text: string
      blank: () => Item<Doc[Key]>
      removing?: string | ((item: Item<Doc[Key]>) => string)
      most?: number
      optional?: boolean
    }
  }
}[KeyOf<Doc, object[]>]

/** One entry of a document, drawn the same way in its form, before its approvers and wherever it is only read. */
export type DocField<Doc> =
  /** Where it is only read, `open` leads to the record that it names. */
  | (Row &
      Holds<Doc, string | number> & {
        is: 'line'
        max?: number
        /** The user goes on to something else. */
        left?: () => unknown
        /** A sign at its end, for another way to fill it in. */
        aid?: { icon: string; name: string; run: () => unknown }
        blocked?: Blocked
        copies?: true
        open?: () => unknown
      })
  | (Row & Holds<Doc, string> & { is: 'text'; max?: number; note?: string })
  /** Takes up to two decimals and no minus, unless it is `signed`. A `whole` one counts what there is at least one of. */
  | (Row &
      Holds<Doc, string | number> & {
        is: 'number'
        max?: number
        most?: number
        whole?: true
        signed?: true
        unit?: string
        left?: () => unknown
      })
  | (Row & Holds<Doc, KitOption['value']> & { is: 'radio'; options: (KitOption & { disabled?: boolean })[] })
  | (Row & Holds<Doc, string | number> & { is: 'choice'; options: KitOption<string | number>[] })
  /** Several at once, kept as their values joined by ",". Those with others below them are headings. */
  | (Row & Holds<Doc, string> & { is: 'several'; options: Choice[]; sheet?: undefined })
  /** The same on a sheet of its own, which `sheet` heads. */
  | (Row & Holds<Doc, string> & { is: 'several'; options: SheetChoice[]; sheet: string })
  /** A number that may be masked: then it can be revealed, and only after that changed. */
  | (Row & Holds<Doc, string> & { is: 'phone'; owner: PhoneOwner })
  /** Counts of rooms, of all kinds or only these: "bedroom-3,livingroom-2". */
  | (Row & Holds<Doc, string> & { is: 'rooms'; kinds?: RoomKind[] })
  /** In milliseconds. With `clears` the day can be taken away again. */
  | (Row & Holds<Doc, number> & { is: 'date'; from?: number; to?: number; clears?: boolean })
  /** The same to the minute. */
  | (Row & Holds<Doc, number> & { is: 'moment'; from?: number })
  /** Opens a page on which something is chosen; `code` stands for it where its name may not be known. */
  | (Row & { is: 'pick'; text: string | undefined; code?: string; pick: () => unknown })
  | PeopleField
  | RegionField
  | (Row & Holds<Doc, UploadedFile[]> & FilesLook)
  /** The address of a panorama, typed or scanned. */
  | (Row & Holds<Doc, string> & { is: 'panorama' })
  | GroupField<Doc>
  | ListField<Doc>
  /** Drawn by a component of its own. */
  | { is: 'part'; label: string; component: Component; props?: object }

/** With `more` the rest waits behind a button at its end; `state` tells beside the label how it stands. */
interface GroupField<Doc> {
  is: 'group'
  label: string
  state?: string
  tone?: Tone
  fields: DocFields<Doc>
  more?: DocFields<Doc>
  moreText?: string
  folds?: boolean
}

/** While a field can't be filled in yet, a tap on it does this instead. */
type Blocked = (() => unknown) | false

type Choice = Pick<DictItem, 'label' | 'value' | 'children'>

/** People of one role. */
export interface PeopleField extends Row {
  is: 'people'
  people: { userId: string; userName: string }[]
  /** Opens a page on which others are chosen. */
  choose: () => unknown
  remove: (userId: string) => unknown
  /** Whom the user has chosen for such a role before. */
  earlier?: { names: string; take: () => unknown; forget: () => unknown }
}

export interface SheetChoice extends KitOption<string> {
  /** Stands at the end of its row. */
  note?: string
  disabled?: boolean
}

/** A region as the picker hands it over: without a code when nothing was chosen. */
export interface ChosenRegion {
  code?: string
  /** From the country down, joined by ".", and run together. */
  parentIdsName: string
  selectedCity: string
}

/** An administrative region, chosen from the country down to the street. */
interface RegionField extends Row {
  is: 'region'
  text: string | undefined
  /** Where the choice begins. */
  code: string | undefined
  /** Only regions beside that one can be chosen. */
  onlyNear?: boolean
  blocked?: Blocked
  choose: (region: ChosenRegion) => unknown
}

interface FilesLook {
  is: 'files'
  /** Pictures, pictures and videos, or any documents. */
  accept?: 'image' | 'media' | 'all'
  max?: number
  /** The extensions of documents that can be taken; any when left out. */
  formats?: string
  /** Limits in MB; videos may have their own. */
  size?: number
  videoSize?: number
  /** Whether large ones are sent as smaller copies; pictures are, unless videos may be among them. */
  compressed?: boolean
  /** Draws who, when, where and about what on photos taken with the camera. */
  watermark?: string
  about?: string
}

/** Entries may be left out by a condition. */
type Conditional<Field> = (Field | false | '' | null | undefined)[]

export type DocFields<Doc> = Conditional<DocField<Doc>>

/** On its page a document may also have what only that page draws, in the slot of that name. */
export type PageFields<Doc> = Conditional<DocField<Doc> | { is: 'slot'; name: string }>

/** Edited otherwise than by a new value for a field of the document. */
const HELD_ELSEWHERE = ['pick', 'region', 'people']

/** Whether the user fills it in; all others are only read. */
export const isFilledIn = (field: { is: string; key?: string; disabled?: boolean }) =>
  !field.disabled && (!!field.key || HELD_ELSEWHERE.includes(field.is))

/** A document of any kind, for those that draw or carry it without knowing what it is. */
export type AnyDoc = Record<string, never>

/** The fields that are there, each with a name that it keeps while others come and go. */
export const presentFields = <Field extends object>(fields: Conditional<Field>) =>
  fields
    .filter((field) => !!field)
    .map((field, index) => {
      const { name, key, label } = field as { name?: string; key?: string; label?: string }
      return { field, id: name ?? key ?? (label || index) }
    })
