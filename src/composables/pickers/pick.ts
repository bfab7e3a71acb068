import { wait } from '@/core/clock'
import { back, currentPage, push, type PageEntry, type PageParams } from '@/core/navigation'
import type { RouteName } from '@/core/routes'
import { emitAppEvent, onAppEvent, type AppEvents } from '../page/appEvents'

const waiting = new Map<keyof AppEvents, () => void>()

/**
 * Opens a picker page, which answers by an event, and waits until the user is back. The answer is null when they
 * come back without one, or open the same kind of picker again.
 */
export function pick<Name extends keyof AppEvents>(event: Name, route: RouteName, params: PageParams = {}) {
  waiting.get(event)?.()
  return new Promise<AppEvents[Name] | null>((resolve) => {
    const opener = currentPage()!
    let answer: AppEvents[Name] | null = null
    const finish = () => {
      stopListening()
      opener.hooks.show.delete(finish)
      if (waiting.get(event) === finish) waiting.delete(event)
      resolve(answer)
    }
    const stopListening = onAppEvent(event, (given) => void (answer = given))
    waiting.set(event, finish)
    void push(route, params).then(() => opener.hooks.show.add(finish))
  })
}

const answered = new WeakSet<PageEntry>()

/**
 * The picker's side: hands the answer over and closes the picker with so many pages in all. The answer goes
 * under the picker's own event name unless the opener asked for another one; a second tap changes nothing.
 */
export async function answerPick<Name extends keyof AppEvents>(
  ownName: Name,
  answer: AppEvents[Name],
  { pages = 1, after = 0 } = {},
) {
  const picker = currentPage()
  if (!picker || answered.has(picker)) return
  answered.add(picker)
  const emit = emitAppEvent as (name: string, answer: AppEvents[Name]) => void
  emit(picker.query.emitKey || ownName, answer)
  if (after) await wait(after)
  if (currentPage() === picker) await back(pages)
}
