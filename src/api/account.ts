import { envConfig } from '@/core/config'
import { randomUuid } from '@/core/random'
import { restClient, type PageResult } from '@/core/rest'
import { hmacSha256 } from '@/core/signing'
import { get, post, put, read, withLoading } from './define'
import type { UserInfo } from './session'

export const apiAuthUpdatePassword = post('/auth/updatePassword', { loading: withLoading })

type OwnFields = Partial<Pick<UserInfo, 'name' | 'email' | 'address'>>
export const apiForeigntradeUserUpdateOrganizationalUserBasic = post<unknown, { id: string } & OwnFields>(
  '/foreigntrade/user/updateOrganizationalUserBasic',
  { loading: withLoading },
)

/** A new phone number, proved by the code that was sent to it. */
interface NewMobile {
  mobileAreaCode: string
  mobile: string
  authenticationCode: string
}

/** Tells which other accounts have the number already. */
export const apiForeigntradeCommonCheckRepeatModifyAccountByMobile = get<
  { repeatAccountList?: object[]; repeatMobileCode?: string },
  NewMobile & { modifyMobileType: 'normal' }
>('/foreigntrade/common/checkRepeatModifyAccountByMobile')
export const apiForeigntradeCommonModifyAccountMobile = post<
  unknown,
  NewMobile & { repeatMobileCode?: string; type: 'normal' | 'merge' }
>('/foreigntrade/common/modifyAccountMobile')
/** Puts the number on the user's calling card. */
export const apiForeigntradeBizcard = put<unknown, { mobile: string }>('/foreigntrade/bizcard')

export const apiUserManagerCancelBusinessUser = post<unknown, { id: string; verifyCode: string }>(
  '/user/manager/cancelBusinessUser',
  { toast: false },
)

function signature(message: string) {
  try {
    return hmacSha256(envConfig.messageSecretKey, message)
  } catch (error) {
    throw new Error(`签名生成失败: ${(error as Error).message}`)
  }
}

/** Sends an SMS code to the phone. The request is signed, so that nobody else has codes sent. */
export async function apiAuthSendVerifyCode(fields: { phone: string; [field: string]: unknown }) {
  const timestamp = String(Date.now())
  const nonce = randomUuid()
  const signed = { ...fields, timestamp, nonce, signature: signature(fields.phone + timestamp + nonce) }
  return restClient.get('/auth/sendVerifyCode', signed, { loading: withLoading, once: true })
}

/** Whether the user has bound a WeChat account of that kind. */
export const apiWechatCheckBind = (type = 'B') => restClient.get<boolean>('/wechat/check/bind/{type}', { type })
export const apiWechatUnbind = post<unknown, { contactPhone: string; verifyCode: string; id?: string }>(
  '/wechat/unbind',
)

/** The official account's QR code as the bytes of a JPEG picture; null when the service refuses it. */
export async function apiWechatQrcode(type = 'B') {
  const url = '/wechat/qrcode/{type}'
  const answer = await restClient.request<ArrayBuffer>({ url, data: { type }, responseType: 'arraybuffer' })
  const bytes = new Uint8Array(answer)
  // A refusal is the usual reply, as text.
  return String.fromCharCode(bytes[0] ?? 0) === '{' ? null : bytes
}

export const apiUserInfo = get<UserInfo & { setStrongPasswords?: boolean }, string>('/user/info', { wrap: 'id' })

/** A mall of the group to which the user's company is linked. */
export interface VarnelOrg {
  orgId: string
  orgName: string
}

export interface VarnelOrgUser {
  id: string
  name: string
  avatar?: string
}

export const apiVarnelOrgGetCurrentUserVarnelOrg = get<VarnelOrg[]>('/varnelOrg/getCurrentUserVarnelOrg')
export const apiVarnelOrgUserPage = read<
  PageResult<VarnelOrgUser>,
  { orgId: string; departmentId?: string; keyword?: string; pageNo?: number; pageSize?: number }
>('/varnelOrg/user/page')

/** A department of a mall; its people may be named with it. */
export interface GuideOrgNode {
  id: string
  name: string
  children?: GuideOrgNode[]
  userList?: VarnelOrgUser[]
}

export const apiVarnelOrgOrgDepartmentTree = get<GuideOrgNode[], { orgId: string }>('/varnelOrg/org/departmentTree')
