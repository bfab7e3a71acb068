import { ref } from 'vue'
import { apiWechatCheckBind } from '@/api/account'
import { useLoginState } from '@/composables/account/useLoginState'
import { onPageShow } from '@/composables/page/usePage'
import { dataOf } from '@/core/reply'
import { useUserStore } from '@/stores/userState'

/** Whether the user still has to follow the WeChat account; asked each time the page comes into sight. */
export function useFollowReminder() {
  const store = useUserStore()
  const { isLogined } = useLoginState()
  const needsToFollow = ref(false)

  onPageShow(async () => {
    if (!isLogined.value || store.userInfo?.userType === 'MANAGEMENT') return
    const isBound = await dataOf(apiWechatCheckBind('B'))
    // Unless the server says so, nobody is kept from working.
    if (isBound !== undefined) needsToFollow.value = !isBound
  })

  return needsToFollow
}
