import { envConfig } from '@/core/config'
import { getStorageJson, setStorageJson } from '@/core/storage'
import { subscribeMessage } from '@/platform/wechat'

const ASKED_AT = 'subscribeMessageTime'
const PAUSE_MS = 3_600_000

/** Offers the user to get messages in WeChat as well, but not at every visit. */
export async function offerSubscription() {
  if (Date.now() - Number(getStorageJson(ASKED_AT)) <= PAUSE_MS) return
  setStorageJson(ASKED_AT, Date.now())
  // A phone without WeChat has nothing to offer.
  await subscribeMessage(envConfig.wechatTemplateId).catch(() => {})
}
