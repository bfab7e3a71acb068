import { wait } from '@/core/clock'
import { useAppEvent, type AppEvents } from './appEvents'
import { onPageShow } from './usePage'

/** What `useLoad` and `usePagedList` hand out. */
export interface Shown {
  state: string
  refresh: () => unknown
}

/**
 * Keeps what the page shows as true as the server knows it: asked for anew whenever the user comes back to the page,
 * and when one of the events tells of a change. What stands there stays until an answer has come.
 */
export function useFresh(shown: Shown, ...events: (keyof AppEvents)[]) {
  let underWay = 0

  async function ask() {
    underWay++
    try {
      await shown.refresh()
    } finally {
      underWay--
    }
  }

  const isAsked = () => underWay || !shown.state || shown.state === 'loading'

  onPageShow(async () => {
    if (isAsked()) return
    // Another choice of what is to be shown, with which the user comes back, asks by itself.
    await wait(0)
    if (!isAsked()) void ask()
  })
  // What is on its way may not know of the change yet; what was never asked for can wait.
  for (const event of events) useAppEvent(event, () => void (shown.state && ask()))
}
