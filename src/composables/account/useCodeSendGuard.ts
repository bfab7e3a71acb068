import { computed, ref } from 'vue'
import { apiAuthSendVerifyCode } from '@/api/account'
import { showToast, wordsOf } from '@/core/feedback'
import { isAccountPhone } from '@/core/format'
import { useCountdown } from './useCountdown'

export interface CodeSendOptions {
  /** The number that the code goes to. */
  phone: string
  /** Shown for an empty and for a malformed number; null when the number is the signed-in user's own. */
  phoneTexts?: [missing: string, malformed: string] | null
  /** How long the user waits for the next code. */
  seconds?: number
  /** Follows the seconds that are left. */
  unit?: string
  okToast?: string
}

/** Asks for an SMS code, one at a time. Only a code that was sent makes the user wait for the next one. */
export function useCodeSendGuard(options: () => CodeSendOptions) {
  const { left, start } = useCountdown()
  const sending = ref(false)

  function phoneIsFit() {
    const { phone, phoneTexts = ['请输入手机号码', '手机号码格式错误'] } = options()
    if (!phoneTexts || isAccountPhone(phone)) return true
    showToast(phoneTexts[phone ? 1 : 0])
    return false
  }

  /** True when the code is on its way. */
  async function send() {
    if (left.value || sending.value || !phoneIsFit()) return false
    const { phone, seconds = 60, okToast } = options()
    sending.value = true
    const reply = await apiAuthSendVerifyCode({ phone }).catch((failure) => {
      // Refused requests were told by the client itself.
      if (failure instanceof Error) showToast(wordsOf(failure, '验证码发送失败，请重试'))
    })
    sending.value = false
    if (!reply?.status) {
      // The client says nothing when it is the account that is refused.
      showToast(reply?.message)
      return false
    }
    start(seconds)
    showToast(okToast)
    return true
  }

  return {
    phoneIsFit,
    send,
    waiting: computed(() => left.value > 0),
    label: computed(() => (left.value ? `${left.value}${options().unit ?? 's'}` : '获取验证码')),
  }
}
