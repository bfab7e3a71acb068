import { computed, reactive, shallowRef } from 'vue'
import type { ApiResponse } from '@/core/rest'
import { useRecovery } from './useRecovery'

export interface Loaded<T> {
  data: T | undefined
  state: 'loading' | 'error' | 'ready'
  /** There is an answer, or none to be had: what stands below can be shown, and won't be moved by it. */
  readonly isKnown: boolean
  /**
   * Asks again and shows that; what was there stays until the new answer is. Resolves once nothing is on its way any
   * more, also where something else has been asked meanwhile.
   */
  load: () => Promise<void>
  /** Asks again behind what is shown, which stays also where no answer comes. Tells whether one has. */
  refresh: () => Promise<boolean>
}

/** Something that is asked for once and may fail. */
export function useLoad<T>(fetch: () => Promise<ApiResponse<T>>): Loaded<T> {
  const data = shallowRef<T>()
  const state = shallowRef<'loading' | 'error' | 'ready'>('loading')
  let latest = 0
  let asking: Promise<boolean>

  async function ask(isQuiet: boolean): Promise<boolean> {
    const turn = ++latest
    const wasMissing = state.value === 'error'
    if (!isQuiet) state.value = 'loading'
    const reply = await fetch().catch(() => undefined)
    if (turn !== latest) return asking
    if (reply?.status) data.value = reply.data
    else if (isQuiet) return false
    state.value = reply?.status ? 'ready' : 'error'
    if (reply?.status && wasMissing) announceRecovery()
    return !!reply?.status
  }

  const start = (isQuiet = false) => (asking = ask(isQuiet))
  const load = async () => void (await start())
  void load()
  const announceRecovery = useRecovery(() => state.value === 'error', load)
  const isKnown = computed(() => state.value !== 'loading' || data.value !== undefined)
  return reactive({ data, state, isKnown, load, refresh: () => start(state.value === 'ready') })
}

/** An answer whose fields can be typed into on the page. */
export async function editable<T extends object>(call: Promise<ApiResponse<T>>): Promise<ApiResponse<T>> {
  const reply = await call
  return reply.status && reply.data ? { ...reply, data: reactive(reply.data) as T } : reply
}
