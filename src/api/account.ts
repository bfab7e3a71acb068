import { envConfig } from '@/core/config'
import { randomUuid } from '@/core/random'
import { restClient, type PageResult } from '@/core/rest'
import { hmacSha256 } from '@/core/signing'
import { get, post, withLoading } from './define'
import type { UserInfo } from './session'

export const apiAuthUpdatePassword = post('/auth/updatePassword', { loading: withLoading })
export const apiForeigntradeUserUpdateOrganizationalUserBasic = post(
  '/foreigntrade/user/updateOrganizationalUserBasic',
  { loading: withLoading },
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
  return restClient.get('/auth/sendVerifyCode', signed, { loading: withLoading })
}

/** Whether the user has bound a WeChat account of that kind. */
export const apiWechatCheckBind = (type = 'B') => restClient.get<boolean>('/wechat/check/bind/{type}', { type })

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

export const apiVarnelOrgGetCurrentUserVarnelOrg = get<VarnelOrg[] | null>('/varnelOrg/getCurrentUserVarnelOrg')
export const apiVarnelOrgUserPage = post<PageResult<VarnelOrgUser>>('/varnelOrg/user/page')
