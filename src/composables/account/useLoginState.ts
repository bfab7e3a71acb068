import { computed } from 'vue'
import { apiAuthLogin, apiAuthReloadToken, type UserType } from '@/api/session'
import { getWechatLoginCode } from '@/core/device'
import { useUserStore } from '@/stores/userState'

const MOST_ATTEMPTS = 3

/** Whether somebody is signed in who can be reached by phone, and the way back in through WeChat. */
export function useLoginState() {
  const store = useUserStore()
  const hasAuthorization = computed(() => !!store.Authorization)
  const isLogined = computed(() => hasAuthorization.value && !!store.userInfo?.phone)

  async function askForSession(userType: UserType) {
    const { code } = await getWechatLoginCode()
    return userType === 'CUSTOMER'
      ? apiAuthLogin({ authType: 'WxMaAuthCode', verifyCode: code, userType })
      : apiAuthReloadToken({ code })
  }

  /** A refused code is replaced by a fresh one; without a code or an answer the session stays as it is. */
  async function handleWxLogin(userType: UserType = 'CUSTOMER', attempt = 0) {
    for (; attempt < MOST_ATTEMPTS; attempt++) {
      const reply = await askForSession(userType).catch(() => null)
      if (!reply) return
      if (reply.status && reply.data) return store.SET_AUTH_DATA(reply.data)
    }
  }

  return { isLogined, hasAuthorization, handleWxLogin }
}
