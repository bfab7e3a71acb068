import { Refusal } from './service.ts'

/** The entry of that id; without one the call is refused. */
export const findIn = <Entry extends { id: string }>(entries: Entry[], id: unknown, missing = '记录不存在或已删除') => {
  const found = entries.find((entry) => entry.id === id)
  if (!found) throw new Refusal(missing)
  return found
}

export const remove = <Entry>(entries: Entry[], isGone: (entry: Entry) => boolean) => {
  entries.splice(0, entries.length, ...entries.filter((entry) => !isGone(entry)))
}
