import { ref } from 'vue'
import { envConfig } from '@/core/config'
import { getStorageJson, setPhoneStorageJson } from '@/core/storage'

const KEY = `login_mobile_${envConfig.nodeEnvType}`

/** The log-in page begins with this number; nothing else about a log-in is kept. */
export const rememberPhone = (phone: string) => setPhoneStorageJson(KEY, { phone })

/** The phone number of the last log-in. */
export function useRememberedPhone() {
  const phone = ref(getStorageJson<{ phone?: string }>(KEY)?.phone ?? '')
  return { phone, rememberPhone: () => rememberPhone(phone.value) }
}
