import type { UserSelection } from '@/api/approval'

/** People that an approver may have chosen, by the field of the form data that holds them. */
const CHOICES = {
  engineeringManagerId: 'ENGINEERING_MANAGER',
  projectManagerId: 'PROJECT_MANAGER',
  materialManId: 'MATERIAL_MAN',
}

function read(text: string | null): unknown {
  try {
    return JSON.parse(text || 'null')
  } catch {
    return text
  }
}

/** The form data as a decision sends them: records carry the document's status. */
export function withStatus(text: string | null, status: number) {
  const data = read(text)
  if (data === null) return ''
  return typeof data === 'object' ? JSON.stringify({ ...data, status }) : text!
}

/** Whom the approver has chosen, to be offered again the next time. */
export function choicesIn(text: string | null): UserSelection[] {
  const data = (read(text) ?? {}) as Record<string, string | undefined>
  return Object.entries(CHOICES).flatMap(([field, selectionType]) =>
    data[field] ? { businessType: 'PROJECT_REVIEW', selectionType, valueList: [data[field]] } : [],
  )
}
