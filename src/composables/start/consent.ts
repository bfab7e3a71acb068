import { getStorageJson, setPhoneStorageJson } from '@/core/storage'
import { hasPrivacyConsent } from '@/platform/runtime'
import { systemInfo } from '@/platform/system'

const KEY = 'agree'

/** On iOS the app asks for the consent itself; elsewhere the phone's runtime has asked. */
export const asksForConsent = () => systemInfo().osName === 'ios'
export const hasConsent = () => (asksForConsent() ? !!getStorageJson(KEY) : hasPrivacyConsent())
export const rememberConsent = () => setPhoneStorageJson(KEY, 1)
