/*
 * Signs users in and out and lets them move between companies. A session maps a random token to a
 * company's database and a user id, and sessions are kept on the group because one phone number
 * may have accounts in several companies. Login opens a session at once for a single account; with
 * several it first refuses with a list of choices and a code, which a second 'MultiUser' request
 * brings back.
 */
import { randomUUID } from 'node:crypto'
import { staff, withoutAccount, accountsOf, type Staff } from '../data/staff.ts'
import type { Database, Group } from '../database.ts'
import { findIn } from '../records.ts'
import { Refusal, type Service } from '../service.ts'
import { checkSmsCode } from './smsCodes.ts'

interface LoginForm {
  authType: string
  phone?: string
  password?: string
  verifyCode?: string
  user?: string
}

function openSession({ db, user }: { db: Database; user: Staff }) {
  const token = randomUUID()
  db.group.sessions.set(token, { db, userId: user.id })
  return token
}

function identify(group: Group, form: LoginForm) {
  const accounts = accountsOf(group, form.phone)
  if (form.authType === 'PhoneVerifyCode') {
    checkSmsCode(group, form.phone, form.verifyCode)
    if (!accounts.length) throw new Refusal('该手机号尚未开通账号，请联系企业管理员')
    return accounts
  }
  // Has to come before the comparison below, where an account without a password would match a
  // form without one.
  if (accounts.some(({ user }) => !user.account.password)) {
    throw new Refusal('账号初次登录请使用验证码登录方式', 500006)
  }
  if (!accounts.some(({ user }) => user.account.password === form.password)) throw new Refusal('手机号或密码错误')
  return accounts
}

export function sessionArea(rest: Service) {
  rest.open.post<LoginForm>('/auth/login', ({ input, db: { group } }) => {
    if (input.authType === 'MultiUser') {
      // In this second step verifyCode carries the code from the earlier refusal, not one from an
      // SMS. It leads back to the phone number, and the chosen user must be among that number's
      // accounts.
      const account = accountsOf(group, group.tenantChoices.get(input.verifyCode ?? '')).find(
        ({ user }) => user.id === input.user,
      )
      if (!account) throw new Refusal('登录信息已失效，请重新登录')
      return openSession(account)
    }
    const accounts = identify(group, input)
    if (accounts.length === 1) return openSession(accounts[0]!)
    const code = randomUUID()
    group.tenantChoices.set(code, input.phone!)
    const users = accounts.map(({ db, user }) => ({ id: user.id, corpName: db.company.corpName }))
    // The refusal carries the choices as data, so the client can show the companies and send the
    // code back with the chosen user's id.
    throw new Refusal('请选择要登录的企业', 500005, { users, code })
  })

  // void drops the boolean that delete returns, so it does not become the answer.
  rest.post('/auth/logout', ({ db, token }) => void db.group.sessions.delete(token))

  rest.get('/user/getCurrentUser', ({ user }) => withoutAccount(user))
  rest.get('/user/info', ({ input, db }) => {
    const user = findIn(staff(db), input.id, '用户不存在')
    return { ...withoutAccount(user), setStrongPasswords: !user.account.weak }
  })

  rest.get('/auth/listTenant', ({ db, user }) =>
    accountsOf(db.group, user.phone).map(({ user }) => ({ id: user.tenant.id, corpName: user.tenant.corpName })),
  )
  rest.get('/auth/switchTenant', ({ input, db, user, token }) => {
    const account = accountsOf(db.group, user.phone).find(({ user }) => user.tenant.id === input.id)
    if (!account) throw new Refusal('您在该企业没有账号')
    // The same token now leads to the other company's database and user, so the client keeps its
    // token.
    db.group.sessions.set(token, { db: account.db, userId: account.user.id })
  })

  // Gateway services accept this token; it stands for the same session.
  rest.get('/auth/unifiedToken', ({ db, user }) => ({ token: openSession({ db, user }), tokenExpiredSeconds: 7200 }))
}
