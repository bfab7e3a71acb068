import { ref } from 'vue'
import { apiSysWhitelistExists } from '@/api/tenant'
import { dataOf } from '@/core/reply'
import { useUserStore } from '@/stores/userState'

/** Whether the company has a feature that only some companies have. */
export function useWhitelist(type: string) {
  const whitelistExists = ref(false)

  async function fetchWhitelist() {
    const tenantId = useUserStore().userInfo?.tenant?.id
    if (!tenantId) return
    whitelistExists.value = (await dataOf(apiSysWhitelistExists({ tenantId, type }))) ?? whitelistExists.value
  }

  return { whitelistExists, fetchWhitelist }
}
