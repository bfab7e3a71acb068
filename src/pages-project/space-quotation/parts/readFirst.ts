import type { Loaded } from '@/composables/page/useLoad'

/** Whether a list is there. What is saved over it, or beside it, must know what it holds. */
export async function readFirst(list: Loaded<unknown>) {
  if (list.state !== 'ready') await list.load()
  return list.state === 'ready'
}
