import { Refusal } from './service.ts'

export const find = <Entry extends { id: string }>(entries: Entry[], id?: string, missing = '记录不存在') => {
  const found = entries.find((entry) => entry.id === id)
  if (!found) throw new Refusal(missing)
  return found
}

export const remove = <Entry>(entries: Entry[], isGone: (entry: Entry) => boolean) => {
  entries.splice(0, entries.length, ...entries.filter((entry) => !isGone(entry)))
}
