import { envConfig } from '@/core/config'
import { restClient } from '@/core/rest'
import { get, post, put } from './define'

export type UserType = 'CUSTOMER' | 'BUSINESS' | 'SUPPLIER' | 'MANAGEMENT'

export interface UserInfo {
  id: string
  userName: string
  nickName: string
  name?: string
  phone: string
  email?: string
  address?: string
  /** Object key of the picture. */
  avatar?: string
  userType: UserType
  accountBindingId?: string
  changePasswordOnFirstLogon?: boolean
  position?: { id?: string; type: string; typeName: string }
  tenant?: { id: string; corpName: string }
  department?: { id: string; name: string; address?: string }
}

export interface TenantInfo {
  id?: string
  corpName?: string
  companyName?: string
  name?: string
  corpSimpleName?: string
  shortName?: string
  address?: string
  lng?: string | number
  lat?: string | number
  logo?: { path: string }[]

  // What contracts say about the company, and about a third party that signs them.
  businessLicenseCode?: string
  legalPersonName?: string
  corpTel?: string
  thirdCorpName?: string
  thirdCorpAddress?: string
  thirdBusinessLicenseCode?: string
  thirdKahunaName?: string
  houseArea?: string
  planDuration?: string
}

export interface PermissionMenuNode {
  type: string
  permission?: string
  children?: PermissionMenuNode[]
}

/** An outbound call line bound to the user. */
export interface CallLineBinding {
  id: string
  channelPlatform: string
  caller: string
}

export interface PushRegistration {
  userId: string
  userName: string
  clientId: string
  terminalOS?: 'IOS' | 'HARMONY' | 'ANDROID'
}

export const apiUserGetCurrentUser = get<UserInfo>('/user/getCurrentUser', { toast: false })
export const apiPermissionMenu = get<PermissionMenuNode[]>('/permission/menu', {
  fixed: { platformType: 'APP', type: 'BUTTON' },
})
export const apiTenantManagerCurrentTenant = get<TenantInfo>('/tenant/manager/currentTenant')
export const apiCallOrgLineGetBindListByUser = get<CallLineBinding[]>('/call/org/line/getBindListByUser')

/** Calls that the app makes by itself: no user waits for them, so their failures are not shown, and no tap repeats them. */
const QUIET = { toast: false, once: false }

/** Ends the session of that token, which need not be the current one. */
export const apiAuthLogout = (token: string) =>
  restClient.post('/auth/logout', {}, { ...QUIET, header: { Authorization: token } })

export const apiMsgcenterAppRegisterOnline = post<unknown, PushRegistration>(
  '/proxy/msgcenter/app/register/online',
  QUIET,
)
export const apiMsgcenterAppRegisterHeartbeat = put<unknown, PushRegistration>(
  '/proxy/msgcenter/app/register/heartbeat',
  QUIET,
)
export const apiMsgcenterAppRegisterOffline = post('/proxy/msgcenter/app/register/offline')

/** A tenant offered when several companies know the same phone number. */
export interface TenantOption {
  id: string
  corpName: string
}

export interface LoginForm {
  authType: string
  userType: UserType
  phone?: string
  password?: string
  verifyCode?: string
  [field: string]: unknown
}

/** Answers the session token, or with the code 500005 the tenants to choose from. */
export const apiAuthLogin = post<string, LoginForm>('/auth/login', { toast: false })

/** A new session for the staff member whom a WeChat code names. */
export const apiAuthReloadToken = get<string, { code: string }>('/auth/reloadToken', { toast: false })

/** Whether the tenant of a token that is not in use yet is bound to the group's organisation. */
export const apiVarnelOrgCheckTenantVarnelOrgRelation = (token: string) =>
  restClient.get(
    '/varnelOrg/checkTenantVarnelOrgRelation',
    {},
    {
      toast: false,
      header: {
        'Content-Type': 'application/x-www-form-urlencoded',
        AppCode: envConfig.appCode,
        SubAppCode: 'VELKPC001',
        Authorization: token,
      },
    },
  )
