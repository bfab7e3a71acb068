import type { Ref } from 'vue'
import type { WorkflowTaskInfo } from '@/api/approval'
import type { AnyDoc, DocFields, FieldContext } from '@/composables/forms/docFields'
import type { FollowEdit } from '@/composables/forms/useEdits'
import type { Check } from '@/composables/forms/useSubmit'
import type { ApiResponse } from '@/core/rest'

/** What a form knows besides its document. */
export interface AuditContext extends FieldContext {
  /** The approval under which the document is shown. */
  task: WorkflowTaskInfo
  /** How many pictures the company asks for, in words. */
  uploadTip: string
  /** Whether the document can only be read, for parts of it that draw themselves. */
  readOnly: boolean
}

export interface AuditFormSchema<Stored extends object, Doc extends object = Stored, Facts = undefined> {
  /** The form codes for which the document is shown; every code when left out. */
  codes?: string[]
  load: (task: WorkflowTaskInfo) => Promise<ApiResponse<Stored | null>>
  /** Dictionaries from which the approver may choose. */
  dictionaries?: string[]
  /** Completes the loaded document. */
  toDoc?: (stored: Stored) => Doc
  /** A composable for what the document stands against, where that changes with what the approver edits. */
  use?: (doc: Ref<Doc | undefined>, task: WorkflowTaskInfo) => Facts
  /** Whether all of that is known which stands above the fields: it comes with them, and doesn't push them down. */
  isWhole?: (facts: Facts) => boolean
  fields: (doc: Doc, context: AuditContext, facts: Facts) => DocFields<Doc>
  onEdit?: FollowEdit<Doc>
  /** What travels with the decision: the whole document, some of its fields, or a record made from it. */
  formData: 'none' | 'wholeRecord' | (keyof Doc & string)[] | ((doc: Doc, facts: Facts) => object)
  /** Brings in order what has been typed, before it is checked. */
  settle?: (doc: Doc) => void
  /** What must hold before the document may pass, besides that the fields with a star are filled in. */
  checks?: (doc: Doc) => Check[]
  /** Saves what the approver has changed, before the decision itself is made. */
  saveFirst?: (doc: Doc) => Promise<ApiResponse>
  /** The document's own status, sent with the decision. */
  status?: (doc: Doc) => number
  /** Saves a returned document that its initiator has edited in place. */
  update?: (doc: Doc) => Promise<ApiResponse>
}

export type AuditForm = AuditFormSchema<AnyDoc>

/** Declares how documents of one kind look to their approvers, and what may be changed in them. */
export const defineAuditForm = <Stored extends object, Doc extends object = Stored, Facts = undefined>(
  schema: AuditFormSchema<Stored, Doc, Facts>,
) => schema as unknown as AuditForm

/** The form's data as the decision carries it; empty when there is none. */
export function formDataText({ formData }: AuditForm, doc: AnyDoc, facts?: undefined) {
  if (formData === 'none') return ''
  if (formData === 'wholeRecord') return JSON.stringify(doc)
  if (typeof formData === 'function') return JSON.stringify(formData(doc, facts))
  return JSON.stringify(Object.fromEntries(formData.map((key) => [key, doc[key]])))
}
