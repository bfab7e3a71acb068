import { ref } from 'vue'
import { apiAuthLogin } from '@/api/session'
import { showToast, withOverlay, wordsOf } from '@/core/feedback'

type Credentials =
  | { authType: 'PhonePassword'; phone: string; password: string }
  | { authType: 'PhoneVerifyCode'; phone: string; verifyCode: string }
  /** One of the accounts that an earlier attempt offered; `verifyCode` came with the offer. */
  | { authType: 'MultiUser'; user: string; verifyCode: string }

export interface LoginRefusal {
  code?: string | number
  message?: string
  data?: unknown
}

/** The code of a refusal that offers companies to choose from. */
export const SEVERAL_COMPANIES = '500005'
/** The code of the refusal of a password before the account's first log-in, which takes an SMS code. */
export const PASSWORD_NOT_YET = '500006'
const FAILED = '登录失败，请重试'

interface LoginSteps {
  /** Goes on with the session token of a log-in that the server accepted. */
  enter: (token: string) => Promise<unknown>
  refused: (reply: LoginRefusal) => void
}

/** One attempt to log in at a time; whatever comes of it, the page can be used again. */
export function useLogin({ enter, refused }: LoginSteps) {
  const busy = ref(false)

  async function attempt(credentials: Credentials) {
    const reply = await apiAuthLogin({ ...credentials, userType: 'BUSINESS' })
    if (reply.status && reply.data) await enter(reply.data)
    else refused({ ...reply, message: reply.message || FAILED })
  }

  async function logIn(credentials: Credentials, overlayText = '') {
    if (busy.value) return
    busy.value = true
    await withOverlay(() => attempt(credentials), overlayText).catch((failure) => showToast(wordsOf(failure, FAILED)))
    busy.value = false
  }

  return { logIn }
}
