import { defineStore } from 'pinia'
import {
  apiAuthLogout,
  apiCallOrgLineGetBindListByUser,
  apiMsgcenterAppRegisterHeartbeat,
  apiMsgcenterAppRegisterOnline,
  apiPermissionMenu,
  apiTenantManagerCurrentTenant,
  apiUserGetCurrentUser,
  type CallLineBinding,
  type PermissionMenuNode,
  type PushRegistration,
  type TenantInfo,
  type UserInfo,
  type UserType,
} from '@/api/session'
import { wait } from '@/core/clock'
import { closeQuestions, feedback } from '@/core/feedback'
import { currentPage, navigation, push, replace, replaceAll } from '@/core/navigation'
import { closePreview } from '@/core/preview'
import { forgetOtherSessions, removeStorage } from '@/core/storage'
import { getPushClientId } from '@/platform/push'
import { systemInfo } from '@/platform/system'

const HEARTBEAT_MS = 300_000
/** What earlier versions of the app have stored of a session beside this store. */
const OLD_KEYS = ['Authorization', 'userInfo', 'userType', 'kova_reminder_shown']
const TERMINALS: Partial<Record<string, PushRegistration['terminalOS']>> = {
  ios: 'IOS',
  harmonyos: 'HARMONY',
  android: 'ANDROID',
}

/** What the store says of a session, before anything has been learnt of it. */
const nothingKnown = () => ({
  userInfo: null as UserInfo | null,
  /** Null until loaded. */
  permissionButton: null as string[] | null,
  /** Push client id of this device. */
  cid: null as string | null,
  userType: null as UserType | null,
  /** The log-in page is shown or on its way. */
  isLoginPage: false,
  outboundBindList: [] as CallLineBinding[],
  /** The server is being moved to another company: until it has answered nobody knows for whom it works. */
  isMoving: false,
})

let heartbeat: ReturnType<typeof setInterval> | undefined

function buttonCodes(nodes: PermissionMenuNode[] = []): string[] {
  if (!Array.isArray(nodes)) return []
  return nodes.flatMap((node) => [
    ...(node.type === 'BUTTON' && node.permission ? [node.permission] : []),
    ...buttonCodes(node.children),
  ])
}

/** The signed-in user, the company and what the user may do. */
export const useUserStore = defineStore('userState', {
  persist: 'phone',

  state: () => ({
    ...nothingKnown(),
    Authorization: null as string | null,
    /** Who shared the link through which the app was entered. */
    shareUserId: null as string | null,
    tenantInfo: {} as TenantInfo,
    /** Rises with each session, also over those that other tabs have begun. */
    session: 0,
    /** Tokens of sessions that were left, until the server has heard of it. */
    leftTokens: [] as string[],
  }),

  getters: {
    isLogined: (state) => !!state.Authorization,
    /** Null while it is not settled whose answers the server gives. */
    settledSession: (state) => (state.isMoving ? null : state.session),
    /** Somebody else may sign in all the same. */
    mustSetPassword: (state) => !!state.userInfo?.changePasswordOnFirstLogon && !state.isLoginPage,
    tenantLogo: (state) => state.tenantInfo.logo?.[0]?.path ?? '',
    currentUserType: (state): UserType | null => state.userType ?? state.userInfo?.userType ?? null,
    isCustomer(): boolean {
      return this.currentUserType === 'CUSTOMER'
    },
    isBusiness(): boolean {
      return this.currentUserType === 'BUSINESS'
    },
    isSupplier(): boolean {
      return this.currentUserType === 'SUPPLIER'
    },
    isManagement(): boolean {
      return this.currentUserType === 'MANAGEMENT'
    },
  },

  actions: {
    /**
     * Ends the session that is open and begins another: with the token of a log-in, with the same token in another
     * company, or with none. Of the old one nothing stays.
     */
    beginSession(token: string | null) {
      this.$patch({ ...nothingKnown(), Authorization: token || null, session: Math.max(Date.now(), this.session + 1) })
      forgetOtherSessions()
      for (const key of OLD_KEYS) removeStorage(key)
      closeQuestions()
      closePreview()
      // Whoever signs in next doesn't wait for what the last one was waiting for.
      if (!token) feedback.loading = []
    },

    /** Takes over the session that a log-in has produced. */
    async SET_AUTH_DATA(token: string) {
      this.beginSession(token)
      const user = await this.getUserInfo()
      // Nobody waits at the log-in page for the push service.
      void this.userPushBind()
      return user
    },

    async getUserInfo() {
      if (!this.Authorization) return null
      const reply = await apiUserGetCurrentUser()
      this.userInfo = (reply.status && reply.data) || null
      this.userType = this.userInfo?.userType ?? null
      const tenant = this.userInfo?.tenant
      // Another company's name must not stand on photos and forms, also when more can't be learnt of the own one.
      if (this.userInfo && this.tenantInfo.id !== tenant?.id) this.tenantInfo = tenant ?? {}
      await Promise.all([this.getCurrentUserTenantInfo(), this.getPermissionButton()])
      return this.userInfo
    },

    /** Answers whether the server has told the user's rights. A refusal neither takes any away nor means that there are none. */
    async getPermissionButton() {
      if (!this.Authorization) return false
      const reply = await apiPermissionMenu()
      if (reply.status) this.permissionButton = buttonCodes(reply.data)
      return reply.status
    },

    /** Asks for the rights unless they are known; answers whether they are then. */
    async learnRights() {
      return !!this.permissionButton || this.getPermissionButton()
    },

    checkPermissionBtn(code: string) {
      return this.permissionButton?.includes(code) ?? false
    },

    async getCurrentUserTenantInfo() {
      const reply = await apiTenantManagerCurrentTenant()
      if (reply.status && reply.data) this.tenantInfo = reply.data
    },

    async getOutboundBindList(force = false) {
      if (!this.Authorization || (!force && this.outboundBindList.length)) return
      const reply = await apiCallOrgLineGetBindListByUser()
      this.outboundBindList = (reply.status && reply.data) || []
    },

    /** Ends the session on this phone; the company stays known. */
    clearTokens() {
      this.beginSession(null)
      this.shareUserId = null
    },

    /** The server no longer accepts the session. Of several such answers only the first opens the log-in page. */
    endSession() {
      if (this.isLoginPage || navigation.stack.some(({ route }) => route.name === 'login')) return
      this.clearTokens()
      this.setLoginPage(true)
      void replaceAll('login')
    },

    /** Ends the session here at once, and at the server as soon as it can be reached. */
    leaveSession() {
      if (!this.Authorization) return
      this.leftTokens.push(this.Authorization)
      this.clearTokens()
      void this.endLeftSessions()
    },

    async logout() {
      this.leaveSession()
      await replaceAll('login')
    },

    /** A token works until the server has heard of the log-out: without a network it is told later. */
    async endLeftSessions() {
      for (const token of [...this.leftTokens]) {
        const reply = await apiAuthLogout(token).catch(() => null)
        if (reply) this.leftTokens = this.leftTokens.filter((other) => other !== token)
      }
    },

    /** Opens the log-in page for a user without a phone number; answers whether there is one. */
    redirectToLogin(route = '', mode: 'push' | 'replace' | 'replaceAll' = 'push', backType = '', delta = 1) {
      const hasPhone = !!this.userInfo?.phone
      if (!hasPhone || !this.Authorization) {
        const page = currentPage()
        const params = { route: route || page?.route.path, ...page?.query, backType, delta }
        void (mode === 'push' ? push : replace)('login', params)
      }
      return hasPhone
    },

    /** Registers this device for messages; the registration is kept alive by a heartbeat. */
    async userPushBind() {
      const cid = await getPushClientId().catch(() => null)
      if (!cid) return
      this.cid = cid
      const registration = this.pushRegistration()
      if (!registration) return
      const terminalOS = TERMINALS[systemInfo().osName]
      const reply = await apiMsgcenterAppRegisterOnline({ ...registration, terminalOS }).catch(() => null)
      if (!reply?.status) return
      clearInterval(heartbeat)
      heartbeat = setInterval(() => void this.userPushHeartBeat(), HEARTBEAT_MS)
    },

    async userPushHeartBeat() {
      const registration = this.pushRegistration()
      if (registration) await apiMsgcenterAppRegisterHeartbeat(registration).catch(() => {})
    },

    pushRegistration() {
      if (!this.userInfo || !this.cid) return null
      return { userId: this.userInfo.id, userName: this.userInfo.userName, clientId: this.cid }
    },

    setLoginPage(shown: boolean) {
      this.isLoginPage = shown
    },
  },
})

/** Resolves with true as soon as a session token is held, with false when none came in time. */
export async function waitForToken(interval = 100, limit = 30_000) {
  const store = useUserStore()
  for (let waited = 0; !store.Authorization; waited += interval) {
    if (waited >= limit) return false
    await wait(interval)
  }
  return true
}
