import { chooseAction, withOverlay } from '@/core/feedback'
import { useUserStore } from '@/stores/userState'

/** What the user reads for a line, by the code of its platform. */
const outboundChannelLabels: Partial<Record<string, string>> = { HOUPU: '智能外呼', MOBILE: '本机拨打' }

/** On these lines the company's call system rings the user and then connects the customer. */
export const isOutboundSystemChannel = (platform: string) => platform === 'HOUPU'

/** Lets the user choose among the call lines bound to them: "none" when the phone is to dial by itself. */
export async function chooseOutboundChannel(phone: string): Promise<'none' | 'outboundSystem' | 'cancel'> {
  const store = useUserStore()
  // Whoever can't be told their lines still has a phone.
  await withOverlay(() => store.getOutboundBindList()).catch(() => {})
  const offered = store.outboundBindList.filter(({ channelPlatform }) => outboundChannelLabels[channelPlatform])
  if (!offered.length) return 'none'
  const labels = offered.map(({ channelPlatform }) => outboundChannelLabels[channelPlatform]!)
  const chosen = await chooseAction(labels, phone).catch(() => null)
  if (!chosen) return 'cancel'
  return isOutboundSystemChannel(offered[chosen.tapIndex]!.channelPlatform) ? 'outboundSystem' : 'none'
}
