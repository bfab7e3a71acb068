import type { PiniaPluginContext } from 'pinia'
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
  store.$subscribe((_, state) => setStorageJson(store.$id, state), { detached: true })
}
