import { askUser } from '@/core/feedback'
import { back } from '@/core/navigation'
import { onBackPress } from '../page/usePage'
import { isUploading } from '../upload/uploadState'

/** Asks before "back" throws away what the user has put in. */
export function useUnsaved(input: () => unknown) {
  const snapshot = () => JSON.stringify(input())
  let safe = snapshot()
  let isLeaving = false

  const isChanged = () => snapshot() !== safe
  /** What stands there now has just been loaded or saved. */
  const settle = () => void (safe = snapshot())

  async function askToLeave() {
    isLeaving = await askUser({
      content: '填写的内容还没有保存，确定离开吗？',
      confirmText: '离开',
      cancelText: '继续填写',
    })
    if (isLeaving) await back()
  }
  onBackPress(() => {
    if (isLeaving || !(isUploading() || isChanged())) return false
    void askToLeave()
    return true
  })

  return { isChanged, settle }
}
