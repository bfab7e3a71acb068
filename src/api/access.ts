import { envConfig } from '@/core/config'
import { restClient } from '@/core/rest'
import { gatewayBaseOptions, get, post } from './define'
import type { TenantOption } from './session'

/** How the mall system knows the app. */
const MALL_CODES = { AppCode: envConfig.appCode, SubAppCode: 'VELKPC001' }

/** A company's application to join the system. */
export interface JoinForm {
  corpName: string
  contactName: string
  contactPhone: string
  verifyCode: string
  lng: string
  lat: string
  locationAddress: string
}

export const apiTenantJoin = post<unknown, JoinForm>('/tenant/join')

export const apiAuthForgotPassword = post<unknown, { phone: string; verifyCode: string; newPassword: string }>(
  '/auth/forgotPassword',
)

/** The companies in which the signed-in user's phone has an account. */
export const apiAuthListTenant = get<TenantOption[]>('/auth/listTenant')
export const apiAuthSwitchTenant = get<unknown, { id: string }>('/auth/switchTenant')

/** Signs in at the mall system; the token authorises the binding of a company. */
export const apiOauthMobileLogin = (identifier: string, credential: string) =>
  restClient.post<{ token: string }>(
    '/oauth/mobile/login',
    new URLSearchParams({ identityType: 'ACCOUNT', identifier, credential }).toString(),
    { ...gatewayBaseOptions, header: { ...MALL_CODES, 'Content-Type': 'application/x-www-form-urlencoded' } },
  )

/** Binds the company of the session token to the mall that `authToken` stands for. */
export const apiTenantManagerBind = (authToken: string, sessionToken: string) =>
  restClient.post(
    '/tenant/manager/bind',
    { authTenantType: 'VARNEL', authToken },
    { header: { ...MALL_CODES, Authorization: sessionToken }, once: true },
  )
