/*
 * Serves the routes by which signed-in people change their password, profile, phone number and
 * card or cancel their account, and an open route for a forgotten password. Each handler makes its
 * checks before its first write, so a thrown Refusal leaves the account data as it was. Both
 * password routes end in setPassword, which reaches accounts by phone number across the group. The
 * other changes start from the signed-in user's own record.
 */
import { cardOf } from '../data/cards.ts'
import { accountsOf, staff, type Staff } from '../data/staff.ts'
import type { Group } from '../database.ts'
import { Refusal, type Service } from '../service.ts'
import { checkSmsCode } from './smsCodes.ts'

interface PasswordForm {
  scene?: string
  phone?: string
  verifyCode?: string
  newPassword?: string
}

/** One password serves all companies of a phone number. */
function setPassword(group: Group, phone: string, password = '') {
  // This runs before the loop, so a password of 7 characters is refused without changing an
  // account.
  if (password.length < 8) throw new Refusal('密码长度不能少于8位')
  // Clearing the weak flag means that updatePassword asks for an SMS code the next time.
  for (const { user } of accountsOf(group, phone)) Object.assign(user.account, { password, weak: false })
}

interface MobileForm {
  mobile: string
  authenticationCode: string
  type?: 'normal' | 'merge'
}

/** The data, the password and the phone number of the person who is signed in. */
export function accountArea(rest: Service) {
  rest.post<PasswordForm>('/auth/updatePassword', ({ input, db: { group }, user }) => {
    const { password, weak } = user.account
    // The SMS code is skipped in two cases: the first password is being set, or a scene is given
    // while the current password is marked weak.
    const forced = (input.scene === 'INITIALIZE_THE_PASSWORD' && !password) || (!!input.scene && weak)
    if (!forced) checkSmsCode(group, user.phone, input.verifyCode)
    setPassword(group, user.phone, input.newPassword)
  })
  rest.open.post<PasswordForm>('/auth/forgotPassword', ({ input, db: { group } }) => {
    const { phone = '' } = input
    checkSmsCode(group, phone, input.verifyCode)
    // Without this, setPassword would loop over no accounts and the request would look like a
    // success.
    if (!accountsOf(group, phone).length) throw new Refusal('该手机号尚未开通账号，请联系企业管理员')
    setPassword(group, phone, input.newPassword)
  })

  rest.post<Partial<Staff>>('/foreigntrade/user/updateOrganizationalUserBasic', ({ input, db, user }) => {
    if (input.id !== user.id) throw new Refusal('只能修改自己的资料')
    // Defaults apply to absent fields alone, so a field sent as null overwrites the old value.
    const { name = user.name, email = user.email, address = user.address } = input
    // Some call themselves otherwise on their card.
    const card = cardOf(db, user.id)
    // This has to come before the assignment below, because it compares the card with the old
    // name.
    if (card?.name === user.name) card.name = name
    Object.assign(user, { name, nickName: name, email, address })
  })

  const sameMobile = (user: Staff, colleagues: Staff[], mobile?: string) =>
    colleagues.filter((colleague) => colleague !== user && colleague.phone === mobile)
  rest.get('/foreigntrade/common/checkRepeatModifyAccountByMobile', ({ input, db, user }) => {
    checkSmsCode(db.group, input.mobile, input.authenticationCode)
    const repeatAccountList = sameMobile(user, staff(db), input.mobile).map(({ id, name }) => ({ id, name }))
    return { repeatAccountList, repeatMobileCode: input.authenticationCode }
  })
  rest.post<MobileForm>('/foreigntrade/common/modifyAccountMobile', ({ input, db, user }) => {
    checkSmsCode(db.group, input.mobile, input.authenticationCode)
    const others = sameMobile(user, staff(db), input.mobile)
    if (others.length && input.type !== 'merge') throw new Refusal('该手机号已被其他账号使用')
    // On a merge the others lose the number, so that within this list it belongs to the user
    // alone.
    for (const other of others) other.phone = ''
    Object.assign(user, { phone: input.mobile, userName: input.mobile })
  })
  rest.put<{ mobile: string }>('/foreigntrade/bizcard', ({ input, db, user }) => {
    const card = cardOf(db, user.id)
    if (card) card.phone = input.mobile
  })

  rest.post<{ id: string; verifyCode: string }>('/user/manager/cancelBusinessUser', ({ input, db, user }) => {
    if (input.id !== user.id) throw new Refusal('只能注销自己的账号')
    checkSmsCode(db.group, user.phone, input.verifyCode)
    // The records of the company go on naming the person.
    user.phone = ''
    const { sessions } = db.group
    // This also ends the session that sent the request. A Map allows the current entry to be
    // deleted while it is iterated.
    for (const [token, { userId }] of sessions) if (userId === user.id) sessions.delete(token)
  })
}
