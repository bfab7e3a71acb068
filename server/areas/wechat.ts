import { readFileSync } from 'node:fs'
import { accepted, Refusal, type Service } from '../service.ts'
import { checkSmsCode } from './smsCodes.ts'

const SCAN_MS = 3000

/** The binding of a person to the company's official WeChat account. */
export function wechatArea(rest: Service) {
  rest.get('/wechat/check/bind/:type', ({ user }) => Date.now() >= user.account.wechatBoundAt)

  rest.get('/wechat/qrcode/:type', ({ user }) => {
    // Nobody can scan this code, so it counts as scanned a moment after it was shown.
    if (!Number.isFinite(user.account.wechatBoundAt)) user.account.wechatBoundAt = Date.now() + SCAN_MS
    const picture = readFileSync(new URL('../pictures/VELK/pc/publicCode_1.jpg', import.meta.url))
    return new Response(new Uint8Array(picture), { headers: { 'Content-Type': 'image/jpeg' } })
  })

  // Codes of WeChat itself, which nobody can have here.
  const refuse = () => {
    throw new Refusal('微信授权已失效，请重试')
  }
  rest.open.get('/auth/reloadToken', refuse)
  rest.post('/auth/updatePhoneNumber', refuse)

  rest.post<{ id: string; contactPhone: string; verifyCode: string }>('/wechat/unbind', ({ input, db, user }) => {
    if (input.id !== user.accountBindingId) throw new Refusal('绑定关系不存在')
    checkSmsCode(db.group, user.phone, input.verifyCode)
    user.account.wechatBoundAt = Infinity
    return accepted('解绑成功')
  })
}
