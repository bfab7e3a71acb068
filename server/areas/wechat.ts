import type { Service } from '../service.ts'

export function wechatArea(rest: Service) {
  rest.get('/wechat/check/bind/:type', ({ user }) => user.account.wechatBound)
}
