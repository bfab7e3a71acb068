import type { ApiResponse } from '@/core/rest'
import { currentSession } from '@/core/session'

type Sent = Pick<ApiResponse, 'status'> | null

/**
 * Sends what is changed while the user goes on: one change after the other, so that an older value never takes the
 * place of a newer one, and of several for one field only the latest.
 */
export function createWrites() {
  const latest = new Map<string, () => Promise<Sent>>()
  const underWay = new Set<Promise<boolean>>()

  /** Waits for what is on its way, and answers whether all of it was taken. */
  const settle = async () => (await Promise.all(underWay)).every(Boolean)

  /** Answers whether the server has taken it, or a later one in its place. */
  function write(field: string, send: () => Promise<Sent>) {
    const session = currentSession()
    latest.set(field, send)
    const turn = settle().then(async () => {
      if (latest.get(field) !== send || session !== currentSession()) return true
      return !!(await send().catch(() => null))?.status
    })
    underWay.add(turn)
    void turn.then(() => underWay.delete(turn))
    return turn
  }

  return { write, settle }
}
