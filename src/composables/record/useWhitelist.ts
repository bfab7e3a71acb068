import { ref } from 'vue'
import { apiSysWhitelistExists } from '@/api/tenant'
import { useUserStore } from '@/stores/userState'
import { useRecovery } from '../page/useRecovery'

/** Whether the company has a feature that only some companies have; null when that could not be learnt. */
export async function isWhitelisted(type: string) {
  const tenantId = useUserStore().userInfo?.tenant?.id
  if (!tenantId) return false
  const reply = await apiSysWhitelistExists({ tenantId, type }).catch(() => null)
  return reply?.status ? !!reply.data : null
}

/** The same for pages that do without the feature until they know. */
export function useWhitelist(type: string) {
  const whitelistExists = ref(false)
  let isMissing = false

  async function fetchWhitelist() {
    const exists = await isWhitelisted(type)
    isMissing = exists === null
    whitelistExists.value = exists ?? whitelistExists.value
  }

  useRecovery(() => isMissing, fetchWhitelist)

  return { whitelistExists, fetchWhitelist }
}
