import type { PiniaPluginContext } from 'pinia'
import { watch } from 'vue'
import { getStorageJson, setStorageJson } from '@/core/storage'

declare module 'pinia' {
  // eslint-disable-next-line @typescript-eslint/no-unused-vars
  export interface DefineStoreOptionsBase<S, Store> {
    /** False keeps the store's state out of the phone's storage. */
    persist?: boolean
  }
}

/** Restores each store from the record under its id and writes the whole state back after every change. */
export function storePersistencePlugin({ store, options }: PiniaPluginContext) {
  if (options.persist === false) return
  const stored = getStorageJson<object>(store.$id)
  if (stored && typeof stored === 'object') store.$patch(stored)
  // The store's own subscription misses what changes in the same turn as a `$patch`.
  watch(
    () => store.$state,
    (state) => setStorageJson(store.$id, state),
    { deep: true },
  )
}
