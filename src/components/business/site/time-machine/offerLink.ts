import { copyText } from '@/core/device'
import { askUser } from '@/core/feedback'

/** Shows the address of a film, to be opened where it can be kept. */
export async function offerLink(address: string) {
  const agreed = await askUser({ content: address, confirmText: '复制' })
  if (agreed) await copyText({ text: address, successTips: '链接复制成功', failTips: '链接复制失败' })
}
