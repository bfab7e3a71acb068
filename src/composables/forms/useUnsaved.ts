import { onUnmounted } from 'vue'
import { askUser } from '@/core/feedback'
import { back } from '@/core/navigation'
import { onBackPress, usePage } from '../page/usePage'
import { isUploading, uploadProblem } from '../upload/uploadState'

export const askToDiscard = () =>
  askUser({
    content: '填写的内容还没有保存，确定离开吗？',
    confirmText: '离开',
    cancelText: '继续填写',
  })

const inputs = new Set<() => boolean>()

/** Whether any open page holds what the user has put in and nobody else has. */
export const isAnythingUnsaved = () => [...inputs].some((isUnsaved) => isUnsaved())

/** Asks before "back" throws away what the user has put in; the page goes if the answer is true. */
export function useUnsaved(input: () => unknown, ask: () => Promise<boolean> = askToDiscard) {
  const page = usePage()
  const snapshot = () => JSON.stringify(input())
  let safe = snapshot()
  let isLeaving = false

  const isChanged = () => snapshot() !== safe
  /** What stands there now has just been loaded or saved. */
  const settle = () => void (safe = snapshot())
  /** What stands there now is nowhere else. */
  const unsettle = () => void (safe = '')

  // A photo that could not be sent is on this page only; the form does not know of it yet.
  const isUnsaved = () => isUploading(page) || !!uploadProblem(page) || isChanged()
  inputs.add(isUnsaved)
  onUnmounted(() => inputs.delete(isUnsaved))

  async function askToLeave() {
    isLeaving = await ask()
    if (isLeaving) await back()
  }
  onBackPress(() => {
    if (isLeaving || !isUnsaved()) return false
    void askToLeave()
    return true
  })

  return { isChanged, settle, unsettle }
}
