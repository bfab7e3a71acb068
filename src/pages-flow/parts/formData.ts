import type { UserSelection, WorkflowTaskInfo } from '@/api/approval'
import { getStorageJson, removeStorage, setStorageJson } from '@/core/storage'

const KEY = 'auditFormDataJson'

/** What an approver has made of a document, and the task to which it belongs. */
interface KeptFormData {
  task: string
  formData: string
}
type TaskKeys = Pick<WorkflowTaskInfo, 'taskId' | 'processInstanceId'>

const nameOf = ({ taskId = '', processInstanceId }: TaskKeys) => `${processInstanceId}/${taskId}`

/** Kept outside the page, since phones load the app anew whenever they need its memory, as for the camera. */
export const keepFormData = (task: TaskKeys, formData: string) =>
  setStorageJson(KEY, { task: nameOf(task), formData } satisfies KeptFormData)

/** Nothing when the task's form data are lost; the text may well be empty. */
export function keptFormData(task: TaskKeys) {
  const kept = getStorageJson<Partial<KeptFormData>>(KEY)
  return kept?.task === nameOf(task) ? kept.formData : undefined
}

export const dropFormData = () => removeStorage(KEY)

/** People that an approver may have chosen, by the field of the form data that holds them. */
const CHOICES = {
  engineeringManagerId: 'ENGINEERING_MANAGER',
  projectManagerId: 'PROJECT_MANAGER',
  materialManId: 'MATERIAL_MAN',
}

function read(text: string): unknown {
  try {
    return JSON.parse(text || 'null')
  } catch {
    return text
  }
}

/** The form data as a decision sends them: records carry the document's status. */
export function withStatus(text: string, status: number) {
  const data = read(text)
  if (data === null) return ''
  return typeof data === 'object' ? JSON.stringify({ ...data, status }) : text
}

/** Whom the approver has chosen, to be offered again the next time. */
export function choicesIn(text: string): UserSelection[] {
  const data = (read(text) ?? {}) as Record<string, string | undefined>
  return Object.entries(CHOICES).flatMap(([field, selectionType]) =>
    data[field] ? { businessType: 'PROJECT_REVIEW', selectionType, valueList: [data[field]] } : [],
  )
}
