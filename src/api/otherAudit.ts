import type { ProcessStartInfo } from './approval'
import { get, post } from './define'
import type { UploadedFile } from './file'

/** An application that belongs to no business document. */
export interface OtherAuditContent {
  id: string
  /** The approval process that was chosen for it. */
  name: string
  /** What is applied for. */
  content: string
  attachmentList?: UploadedFile[]
}

export interface OtherAuditForm extends Omit<OtherAuditContent, 'id'> {
  /** Left out when no approval applies, and when an application is changed. */
  processStartInfo?: ProcessStartInfo
}

export const apiOtherAuditContentInfo = get<OtherAuditContent | null, { id: string }>('/otherAuditContent/info')
export const apiOtherAuditContentSave = post<unknown, OtherAuditForm>('/otherAuditContent/save', { toast: false })
export const apiOtherAuditContentUpdate = post<unknown, OtherAuditForm & { id: string }>('/otherAuditContent/update', {
  toast: false,
})
