import type { SignatureForm } from '../../src/api/file.ts'
import { collection, type Database } from '../database.ts'
import { Refusal, type Service } from '../service.ts'

/** Signatures of customers, the latest last. */
export const signatures = collection('signatures', (): (SignatureForm & { createTime: number })[] => [])

/** The customer's signature below a record, once it is there. */
export function signatureOf(db: Database, id: string) {
  const signature = signatures(db).findLast(({ businessId }) => businessId === id)
  return signature && { path: signature.signaturePicture.path, createTime: signature.createTime }
}

export function signatureArea(rest: Service) {
  rest.post<SignatureForm>('/signature/submit', ({ input, db }) => {
    if (!input.signaturePicture?.path) throw new Refusal('签名图片不能为空')
    signatures(db).push({ ...input, createTime: Date.now() })
  })
}
