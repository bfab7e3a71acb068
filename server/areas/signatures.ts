import type { Signature, SignatureForm } from '../../src/api/file.ts'
import { customers } from '../data/customers.ts'
import type { Staff } from '../data/staff.ts'
import { collection, type Database } from '../database.ts'
import { remove } from '../records.ts'
import { Refusal, type Service } from '../service.ts'

/** Of an owner below the list of materials, which the customer's id stands for. */
const SELECTION = 'CUSTOMER_SIGNATURE_MATERIAL'

interface StoredSignature extends SignatureForm {
  createTime: number
}

/** Signatures of customers, the latest last. Some of the final lists have been signed. */
export const signatures = collection('signatures', (db, random) =>
  customers(db).flatMap(({ id: businessId, materialSelectFinalDraft }): StoredSignature[] => {
    if (!materialSelectFinalDraft || random.chance(0.5)) return []
    const signaturePicture = { name: '签名.png', suffix: '.png', path: 'VELK/images/people/signature.png' }
    return [{ businessId, businessType: SELECTION, signaturePicture, createTime: db.day(-random.whole(20, 60), 15) }]
  }),
)

/** The customer's signature below a record, once it is there. */
export function signatureOf(db: Database, id: string): Signature | undefined {
  const signature = signatures(db).findLast(({ businessId }) => businessId === id)
  return signature && { path: signature.signaturePicture.path!, createTime: signature.createTime }
}

export const forgetSignature = (db: Database, id: string) =>
  remove(signatures(db), ({ businessId }) => businessId === id)

/** A list of materials is signed by nobody but its owner, and only once it is final. */
function checkOwner(db: Database, customerId: string, { phone }: Staff) {
  const customer = customers(db).find(({ id }) => id === customerId)
  if (customer?.tel !== phone) throw new Refusal('非业主本人无权确认')
  if (!customer.materialSelectFinalDraft) throw new Refusal('选材清单还不是终稿，不能签字')
}

export function signatureArea(rest: Service) {
  rest.post<SignatureForm>('/signature/submit', ({ input, db, user }) => {
    if (!input.signaturePicture?.path) throw new Refusal('签名图片不能为空')
    if (input.businessType === SELECTION) checkOwner(db, input.businessId, user)
    signatures(db).push({ ...input, createTime: Date.now() })
  })
  rest.get('/signature/getSignature', ({ input, db }) => signatureOf(db, input.businessId!))
}
