import { asList } from '@/core/reply'
import type { ApiResponse } from '@/core/rest'
import { sharedRecord } from './sharedRecord'

/**
 * A list that is saved as a whole: what others have changed in it since it was opened stays. Without a key its entries
 * are known by their place.
 */
export function sharedList<Entry extends object>(
  fetch: () => Promise<ApiResponse<Entry[]>>,
  key?: keyof Entry & string,
) {
  const { toDoc, save } = sharedRecord({
    async load() {
      const reply = await fetch()
      return reply.status ? { ...reply, data: asList(reply.data) } : reply
    },
    toDoc: (entries: Entry[]) => ({ entries: entries.map((entry) => ({ ...entry })) }),
    entryKeys: { entries: key },
  })
  return {
    open: (entries: Entry[]) => toDoc(entries).entries,
    save: <Answer>(entries: Entry[], send: (entries: Entry[]) => Promise<ApiResponse<Answer>>) =>
      save({ entries }, (latest) => send(latest.entries)),
  }
}
