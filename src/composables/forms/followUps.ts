/** What follows from a choice and is still being asked for. */
const running = new Set<Promise<unknown>>()

/** Lets no form be sent before the work is done: it fills in what follows from a choice, which is sent with the rest. */
export function followUp(work: Promise<unknown>) {
  running.add(work)
  return work.finally(() => running.delete(work))
}

export const isFollowingUp = () => running.size > 0

export async function followedUp() {
  while (isFollowingUp()) await Promise.allSettled(running)
}
