import { get } from './define'

/** A file in an upload list; business records keep their attachments in this form. */
export interface UploadedFile {
  name: string
  /** With its leading ".". */
  suffix: string
  /** In bytes. */
  size: number
  /** The local address until the file is uploaded, then the object key. */
  url: string
  /** The object key, as in `ossKey`. */
  path: string
  ossKey: string
  uid: number
  status: 'loading' | 'success' | 'fail'
  percent: number
}

/** An address from which a private file can be played or fetched for a while. */
export const apiCrmAttachmentGetPrivateSignedUrl = get<string, { ossKey: string }>(
  '/proxy/crm/attachment/getPrivateSignedUrl',
)
