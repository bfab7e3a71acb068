import type { SignatureForm } from '../../src/api/file.ts'
import { collection } from '../database.ts'
import { Refusal, type Service } from '../service.ts'

/** Signatures of customers, the latest last. */
export const signatures = collection('signatures', (): (SignatureForm & { createTime: number })[] => [])

export function signatureArea(rest: Service) {
  rest.post<SignatureForm>('/signature/submit', ({ input, db }) => {
    if (!input.signaturePicture?.path) throw new Refusal('签名图片不能为空')
    signatures(db).push({ ...input, createTime: Date.now() })
  })
}
