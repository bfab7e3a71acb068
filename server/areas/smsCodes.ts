/*
 * Notes when a code was sent to a phone number, and checks codes against that time. The send route
 * writes to group.smsCodes, and checkSmsCode reads it and accepts a code for five minutes.
 */
import { createHmac } from 'node:crypto'
import type { Group } from '../database.ts'
import { Refusal, type Service } from '../service.ts'

const SMS_CODE = '246810'
const LIFETIME_MS = 5 * 60_000

/** Refuses a code that was not sent to this phone within the last minutes. */
export function checkSmsCode({ smsCodes }: Group, phone = '', code: unknown) {
  // A phone without an entry counts as sent at time 0, and thus as long expired.
  const sentAt = smsCodes.get(phone) ?? 0
  if (String(code) !== SMS_CODE || Date.now() - sentAt > LIFETIME_MS) throw new Refusal('验证码错误或已过期')
}

export function smsCodeArea(rest: Service) {
  rest.open.get('/auth/sendVerifyCode', ({ input, db: { group } }) => {
    const { phone = '', timestamp, nonce, signature } = input
    if (!/^1\d{10}$/.test(phone)) throw new Refusal('手机号码格式错误')
    // The three values are joined in this order without separators; the signer must build the same
    // string.
    const expected = createHmac('sha256', group.messageKey).update(`${phone}${timestamp}${nonce}`).digest('base64')
    if (signature !== expected) throw new Refusal('签名校验失败')
    group.smsCodes.set(phone, Date.now())
  })
}
