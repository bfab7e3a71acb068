import { attempts } from '@/core/attempts'
import { askUser, withOverlay } from '@/core/feedback'
import type { ApiResponse } from '@/core/rest'
import type { Loaded } from '../page/useLoad'

interface Addition<Args extends unknown[], T> {
  send: (...args: Args) => Promise<ApiResponse<T>>
  done: () => unknown
}

/**
 * For `useSubmit`, where something is added to a list. The list tells by itself whether something has arrived whose answer
 * got lost: it is read anew before anything is sent again.
 */
export function addingTo<Args extends unknown[], T>(
  list: () => Pick<Loaded<unknown>, 'data' | 'refresh'>,
  { send, done }: Addition<Args, T>,
) {
  const held = () => JSON.stringify(list().data ?? [])
  /** What the list held before something was sent to which no answer came. */
  let before: string | undefined

  return {
    async confirm() {
      // What was there before anything is sent has to be known, or it would seem to have arrived.
      if (before === undefined) return list().data !== undefined || withOverlay(list().refresh)
      if (!(await withOverlay(list().refresh))) return false
      const hasArrived = held() !== before
      before = undefined
      if (!hasArrived) return true
      attempts().forget()
      const content = '上次添加的内容已保存，是否继续添加？'
      if (await askUser({ title: '温馨提示', content, confirmText: '继续添加' })) return true
      await done()
      return false
    },
    async send(...args: Args) {
      before = held()
      const reply = await send(...args)
      before = undefined
      return reply
    },
    done,
  }
}
