import { get, post } from './define'

/** A file that is attached to a record. Lists of the upload components hold every field, stored records at least `path`. */
export interface UploadedFile {
  /** The object key under which the file is stored. */
  path: string
  /** The same text as `path`. */
  ossKey?: string
  name?: string
  /** With its dot. */
  suffix?: string
  /** In bytes. */
  size?: number
  /** The object key too; as long as the file is not stored, its local address. */
  url?: string
  /** Unique within the app's run. */
  uid?: number
  status?: 'loading' | 'success' | 'fail'
  /** Upload progress. */
  percent?: number
}

/** An address from which a private file can be played or fetched for a while. */
export const apiCrmAttachmentGetPrivateSignedUrl = get<string, { ossKey: string }>(
  '/proxy/crm/attachment/getPrivateSignedUrl',
)

/** A signature written on the phone, for the record that it belongs to. */
export interface SignatureForm {
  businessId: string
  businessType: string
  signaturePicture: Pick<UploadedFile, 'name' | 'path' | 'suffix'>
}

export const apiSignatureSubmit = post<unknown, SignatureForm>('/signature/submit')

export interface Signature {
  path: string
  createTime?: number
}

/** The latest one below a record; none as long as nobody has signed it. */
export const apiSignatureGetSignature = get<Signature, Pick<SignatureForm, 'businessId' | 'businessType'>>(
  '/signature/getSignature',
)
