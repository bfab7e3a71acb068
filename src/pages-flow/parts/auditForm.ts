import type { Component } from 'vue'
import type { WorkflowTaskInfo } from '@/api/approval'
import type { UploadedFile } from '@/api/file'
import type { KitOption } from '@/core/kit'
import type { Check } from '@/composables/forms/useSubmit'
import type { ApiResponse } from '@/core/rest'

/** What a form knows besides its document. */
export interface AuditContext {
  /** The approval under which the document is shown. */
  task: WorkflowTaskInfo
  /** How many pictures the company asks for, in words. */
  uploadTip: string
  /** 1 when the customer has to sign such documents, 0 when not; missing as long as it isn't known. */
  customerConfirmSignature?: number
  /** The entries of a dictionary that the form has named. */
  dictionary: (type: string) => KitOption<string>[]
}

interface Look {
  label?: string
  required?: boolean
}

/** A row edits a field of the document (`bind`) or shows a value. */
type Source<Doc, Value> = { bind: keyof Doc & string; value?: undefined } | { bind?: undefined; value: Value }
type Text = string | number | null | undefined

export type AuditRow<Doc> = Look &
  (
    | { kind: 'text'; value: Text }
    /** In red, without a label. */
    | { kind: 'note'; value: string }
    | (Source<Doc, Text> & { kind: 'textarea'; placeholder?: string; max?: number })
    | (Source<Doc, KitOption['value'] | undefined> & { kind: 'radio'; options: KitOption[] })
    | (Source<Doc, Text> & { kind: 'picker'; options: KitOption<string | number>[] })
    /** In milliseconds. */
    | (Source<Doc, number | undefined> & { kind: 'date'; from?: number })
    | (Source<Doc, UploadedFile[] | null | undefined> & { kind: 'images' | 'media' })
    | { kind: 'custom'; component: Component; bind?: keyof Doc & string; props?: object }
    /** Rows that belong together, below a heading of their own; `folds` lets the approver put them away. */
    | { kind: 'group'; rows: AuditRow<Doc>[]; folds?: boolean }
  )

/** Conditional rows may be left out by a false value. */
export type AuditRows<Doc> = (AuditRow<Doc> | false)[]

export interface AuditFormSchema<Doc extends object> {
  /** The form codes for which the rows are shown; every code when left out. */
  codes?: string[]
  load: (task: WorkflowTaskInfo) => Promise<ApiResponse<Doc | null>>
  /** Dictionaries from which the approver may choose. */
  dictionaries?: string[]
  /** Completes the loaded document. */
  derive?: (doc: Doc) => Doc
  rows: (doc: Doc, context: AuditContext) => AuditRows<Doc>
  /** What travels with the decision: the whole document, or some of its fields. */
  formData: 'none' | 'wholeRecord' | (keyof Doc & string)[]
  /** In order, before the approver may decide. */
  checks?: (doc: Doc) => Check[]
  /** The document's own status, sent with the decision. */
  status?: (doc: Doc) => number
  /** Saves a returned document that its initiator has edited in place. */
  update?: (doc: Doc) => Promise<ApiResponse>
}

export type AuditDoc = Record<string, unknown>
export type AuditForm = AuditFormSchema<AuditDoc>

/** Declares how documents of one kind look to their approvers, and what may be changed in them. */
export const defineAuditForm = <Doc extends object>(schema: AuditFormSchema<Doc>) => schema as unknown as AuditForm

/** The form's data as the decision carries it; empty when there is none. */
export function formDataText({ formData }: AuditForm, doc: AuditDoc) {
  if (formData === 'none') return ''
  if (formData === 'wholeRecord') return JSON.stringify(doc)
  return JSON.stringify(Object.fromEntries(formData.map((key) => [key, doc[key]])))
}

export const joinNames = (names: (string | undefined)[]) => names.join('、')
