import { ref } from 'vue'
import { apiWechatCheckBind } from '@/api/account'
import { useLoginState } from '@/composables/account/useLoginState'
import { onPageShow } from '@/composables/page/usePage'
import { useUserStore } from '@/stores/userState'

/** Whether the user still has to follow the WeChat account; asked each time the page comes into sight. */
export function useFollowReminder() {
  const store = useUserStore()
  const { isLogined } = useLoginState()
  const needsToFollow = ref(false)

  onPageShow(async () => {
    if (!isLogined.value || store.userInfo?.userType === 'MANAGEMENT') return
    const reply = await apiWechatCheckBind('B').catch(() => null)
    // Without an answer nothing is known, and nobody is kept from working.
    if (reply) needsToFollow.value = !reply.status || reply.data === false
  })

  return needsToFollow
}
