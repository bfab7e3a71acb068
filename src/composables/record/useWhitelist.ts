import { ref } from 'vue'
import { apiSysWhitelistExists } from '@/api/tenant'
import { useUserStore } from '@/stores/userState'

/** Whether the company has a feature that only some companies have. */
export function useWhitelist(type: string) {
  const whitelistExists = ref(false)

  async function fetchWhitelist() {
    const tenantId = useUserStore().userInfo?.tenant?.id
    if (!tenantId) return
    const reply = await apiSysWhitelistExists({ tenantId, type }).catch(() => null)
    if (reply?.status) whitelistExists.value = reply.data
  }

  return { whitelistExists, fetchWhitelist }
}
