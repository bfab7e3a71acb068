import type { PiniaPluginContext } from 'pinia'
import { watch } from 'vue'
import { currentSession } from '@/core/session'
import { getStorageJson, setPhoneStorageJson, setStorageJson } from '@/core/storage'

declare module 'pinia' {
  // eslint-disable-next-line @typescript-eslint/no-unused-vars
  export interface DefineStoreOptionsBase<S, Store> {
    /** Where the state is kept besides memory: with the session, for which it then holds, on the phone, or nowhere. */
    persist?: 'session' | 'phone' | false
  }
}

/** Another tab of the browser may have begun a session since: what this one still knows must not take its place. */
function keepLatest(key: string, state: { session?: number }) {
  const { session: latest = 0 } = getStorageJson<typeof state>(key) ?? {}
  if (latest <= (state.session ?? 0)) setPhoneStorageJson(key, state)
}

/** Restores each store from the record under its id and writes the whole state back after every change. */
export function storePersistencePlugin({ store, options }: PiniaPluginContext) {
  const { persist = 'session' } = options
  if (!persist) return
  const stored = getStorageJson<object>(store.$id)
  if (stored && typeof stored === 'object') store.$patch(stored)
  const keep = persist === 'phone' ? keepLatest : setStorageJson
  // The store's own subscription misses what changes in the same turn as a `$patch`.
  watch(
    () => store.$state,
    (state) => keep(store.$id, state),
    { deep: true },
  )
  if (persist === 'phone') return
  let own = currentSession()
  watch(
    currentSession,
    (session) => {
      if (session === null || session === own) return
      own = session
      store.$reset()
    },
    { flush: 'sync' },
  )
}
