import { wordsOf } from '@/core/feedback'
import type { ApiResponse } from '@/core/rest'

interface SharedRecord<Stored, Doc> {
  load: () => Promise<ApiResponse<Stored | null>>
  toDoc: (stored: Stored) => Doc
  /** Fields that only make sense beside another one come from whoever has changed that. */
  beside?: NoInfer<Partial<Record<keyof Doc, keyof Doc>>>
}

/**
 * A record that others may change while somebody edits it. `load` and `toDoc` are a form's own; `save` reads the record
 * again and hands `send` what it holds now, with what has been changed here laid over it.
 */
export function sharedRecord<Stored, Doc extends object>({ load, toDoc, beside = {} }: SharedRecord<Stored, Doc>) {
  let opened: Partial<Record<keyof Doc, string>> | undefined
  const keysOf = (doc: Doc) => Object.keys(doc) as (keyof Doc)[]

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
    const latest = toDoc(reply.data)
    const isChanged = (key: keyof Doc, now: Doc) => JSON.stringify(now[key]) !== opened![key]
    const isOwn = (key: keyof Doc) => {
      const leader = beside[key] ?? key
      return isChanged(leader, doc) || (isChanged(key, doc) && !isChanged(leader, latest))
    }
    const own = keysOf(doc).filter(isOwn)
    return send({ ...latest, ...Object.fromEntries(own.map((key) => [key, doc[key]])) })
  }

  return {
    load,
    toDoc(stored: Stored) {
      const doc = toDoc(stored)
      opened = Object.fromEntries(keysOf(doc).map((key) => [key, JSON.stringify(doc[key])])) as typeof opened
      return doc
    },
    save,
  }
}
