import { ref } from 'vue'
import { envConfig } from '@/core/config'
import { getStorageJson, setStorageJson } from '@/core/storage'

const KEY = `login_mobile_${envConfig.nodeEnvType}`

/** The phone number of the last log-in, to begin with; nothing else about a log-in is kept. */
export function useRememberedPhone() {
  const phone = ref(getStorageJson<{ phone?: string }>(KEY)?.phone ?? '')
  return { phone, rememberPhone: () => setStorageJson(KEY, { phone: phone.value }) }
}
