import { currentPage, type PageEntry } from '@/core/navigation'

/** What follows from a choice and is still being asked for, with the page on which it was made. */
const running = new Map<Promise<unknown>, PageEntry | undefined>()
const runningHere = () => [...running].flatMap(([work, page]) => (page === currentPage() ? work : []))

/** Lets the page's form not be sent before the work is done: it fills in what follows from a choice, sent with the rest. */
export function followUp(work: Promise<unknown>) {
  running.set(work, currentPage())
  return work.finally(() => running.delete(work))
}

export const isFollowingUp = () => runningHere().length > 0

export async function followedUp() {
  while (isFollowingUp()) await Promise.allSettled(runningHere())
}
