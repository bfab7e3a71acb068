import { currentPage, push, type PageParams } from '@/core/navigation'
import type { RouteName } from '@/core/routes'
import { onAppEvent, type AppEvents } from './appEvents'

const waiting = new Map<keyof AppEvents, () => void>()

/**
 * Opens a picker page and waits for the event by which it answers. The answer is null when the user
 * comes back without one, or opens the same kind of picker again.
 */
export function pick<Name extends keyof AppEvents>(event: Name, route: RouteName, params: PageParams = {}) {
  waiting.get(event)?.()
  return new Promise<AppEvents[Name] | null>((resolve) => {
    const opener = currentPage()!
    const finish = (answer: AppEvents[Name] | null) => {
      stopListening()
      opener.hooks.show.delete(giveUp)
      if (waiting.get(event) === giveUp) waiting.delete(event)
      resolve(answer)
    }
    const giveUp = () => finish(null)
    const stopListening = onAppEvent(event, finish)
    waiting.set(event, giveUp)
    void push(route, params).then(() => opener.hooks.show.add(giveUp))
  })
}
