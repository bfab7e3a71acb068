import { apiCustomerFollowupSave, type Followup } from '@/api/customer'
import { apiDecryptTel } from '@/api/tenant'
import { callPhone } from '@/core/device'
import { showToast, withOverlay } from '@/core/feedback'
import { onceASession } from '@/core/session'
import { announceChange } from '../customer/changes'

/** Whose number it is: one of the three. */
export interface PhoneOwner {
  customerId?: string
  customerLeadsId?: string
  realestateCustomerId?: string
}

export const isMasked = (tel?: string | null) => !!tel?.includes('*')
export const maskPhone = (tel = '') => tel.replace(/^(.{3}).*(.{4})$/, '$1****$2')

/** The plain numbers that the user has seen. */
const revealed = onceASession(() => new Set<string>())

/** Whether a number is just what a masked one hides: to look at it changes nothing. */
export const isBehind = (masked: unknown, tel: unknown) =>
  typeof masked === 'string' &&
  isMasked(masked) &&
  revealed().has(tel as string) &&
  [...masked].every((digit, at) => digit === '*' || digit === (tel as string)[at])

/** The plain number behind a masked one; null, with the reason told to the user, when it can't be had. */
export async function revealPhone({ customerId = '', customerLeadsId = '', realestateCustomerId = '' }: PhoneOwner) {
  if (!customerId && !customerLeadsId && !realestateCustomerId) {
    showToast('请传入客户id、潜客id、扫楼客户id三选一必填')
    return null
  }
  const owner = { customerId, customerLeadsId, realestateCustomerId }
  const reply = await withOverlay(() => apiDecryptTel(owner), '加载中').catch(() => null)
  if (!reply) showToast('解密失败，请稍后重试')
  if (reply?.status && reply.data) revealed().add(reply.data)
  return reply?.status ? reply.data : null
}

/** Notes a call from the phone itself among the follow-ups, if that can be done. */
export const noteCall = (talk: Pick<Followup, 'customerId'> & Partial<Followup>) =>
  apiCustomerFollowupSave({ ...talk, followupMode: 'followup_mode_other' }).then(
    ({ status }) => status && announceChange('talks'),
    () => {},
  )

/**
 * Dials a number that may be masked; answers it as it can be shown from then on. The call is noted among the
 * follow-ups where the caller asks for it.
 */
export async function callOwner(tel: string | undefined, owner: PhoneOwner, isFollowUp = false) {
  const plain = isMasked(tel) ? await revealPhone(owner) : tel
  if (!plain) return tel
  if (isFollowUp) void noteCall({ customerId: owner.customerId || owner.customerLeadsId || '' })
  await callPhone(plain)
  return plain
}
