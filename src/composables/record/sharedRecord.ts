import { wordsOf } from '@/core/feedback'
import type { ApiResponse } from '@/core/rest'
import { isBehind } from './revealPhone'

interface SharedRecord<Stored, Doc> {
  load: () => Promise<ApiResponse<Stored | null>>
  toDoc: (stored: Stored) => Doc
  /** Fields that only make sense beside another one come from whoever has changed that. */
  beside?: NoInfer<Partial<Record<keyof Doc, keyof Doc>>>
  /** By what the entries of a list are known; files are by their path, ids by themselves, others by their place. */
  entryKeys?: NoInfer<Partial<Record<keyof Doc, string>>>
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** Entries that were added, changed or taken out here, and those that were there. */
function mergeEntries(opened: unknown[], here: unknown[], there: unknown[], key = 'path') {
  const nameOf = (entry: unknown) => (typeof entry === 'string' ? entry : (entry as Record<string, unknown>)[key])
  const byName = (entries: unknown[]) => new Map(entries.map((entry, index) => [nameOf(entry) ?? index, entry]))
  const [known, own, latest] = [byName(opened), byName(here), byName(there)]
  return [...new Map([...own, ...latest]).keys()].flatMap((name) => {
    if (known.has(name) && !(own.has(name) && latest.has(name))) return []
    const isOwn = own.has(name) && !isSame(own.get(name), known.get(name))
    return [(isOwn ? own : latest).get(name)]
  })
}

/**
 * A record that others may change while somebody edits it. `load` and `toDoc` are a form's own; `save` reads the record
 * again and hands `send` what it holds now, with what has been changed here laid over it.
 */
export function sharedRecord<Stored, Doc extends object>(record: SharedRecord<Stored, Doc>) {
  const { load, toDoc, beside, entryKeys } = record
  /** The record as it was opened, or as it stood here when it was last saved. */
  let opened: Doc | undefined
  const remember = (doc: Doc) => void (opened = JSON.parse(JSON.stringify(doc)) as Doc)

  function merge(opened: Doc, here: Doc, latest: Doc) {
    const isChanged = (key: keyof Doc, now: Doc) => !isSame(now[key], opened[key]) && !isBehind(opened[key], now[key])
    const isOwn = (key: keyof Doc) => {
      const leader = beside?.[key] ?? key
      return isChanged(leader, here) || (isChanged(key, here) && !isChanged(leader, latest))
    }
    const valueOf = (key: keyof Doc) => {
      const [before, own, there] = [opened[key], here[key], latest[key]]
      const areLists = Array.isArray(before) && Array.isArray(own) && Array.isArray(there)
      return areLists ? mergeEntries(before, own, there, entryKeys?.[key]) : own
    }
    const own = (Object.keys(here) as (keyof Doc)[]).filter(isOwn)
    return { ...latest, ...Object.fromEntries(own.map((key) => [key, valueOf(key)])) }
  }

  async function save<Answer>(
    doc: Doc,
    send: (doc: Doc) => Promise<ApiResponse<Answer>>,
  ): Promise<ApiResponse<Answer>> {
    if (!opened) return send(doc)
    const reply = await load().catch((failure: unknown) => ({ status: false as const, message: wordsOf(failure) }))
    if (!reply.status || !reply.data) {
      const reason = (!reply.status && reply.message) || '没有读到最新的内容'
      return { status: false, message: `${reason}，本次修改没有保存` }
    }
    const saved = await send(merge(opened, doc, toDoc(reply.data)))
    if (saved.status) remember(doc)
    return saved
  }

  return {
    load,
    toDoc(stored: Stored) {
      const doc = toDoc(stored)
      remember(doc)
      return doc
    },
    save,
  }
}
