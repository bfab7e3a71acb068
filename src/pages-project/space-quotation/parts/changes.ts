import { inject, provide, type InjectionKey } from 'vue'
import { editable } from '@/composables/page/useLoad'
import { showToast, wordsOf } from '@/core/feedback'
import type { ApiResponse } from '@/core/rest'

/** Values that were changed in place. */
interface Change {
  /** The record that they belong to. */
  id: string
  values: object
  send: () => Promise<ApiResponse>
  saved?: () => unknown
}

type Failure = { is: 'refused' | 'unanswered'; text: string }

const attempt = ({ send }: Change): Promise<Failure | undefined> =>
  send()
    .then(({ status, message = '' }): Failure | undefined => (status ? undefined : { is: 'refused', text: message }))
    .catch((reason: unknown) => ({ is: 'unanswered', text: wordsOf(reason) }))

/**
 * Saves what is changed in a quotation while the user goes on. One request follows the other, so that an older value
 * never takes the place of a newer one; what could not be saved stays on the screen and is sent again later.
 */
export function createChanges() {
  /** By their fields, of each the latest. */
  const unsaved = new Map<string, Change & { failure?: Failure }>()
  let last: Promise<unknown> = Promise.resolve()

  /** What the server has refused is offered once more only if `isFinal`. Answers why something is still not saved. */
  async function sendAll(isFinal: boolean) {
    let failure: Failure | undefined
    let isAnySaved = false
    for (const [field, change] of unsaved) {
      if (change.failure?.is === 'refused' && !isFinal) continue
      change.failure = await attempt(change)
      // Another value has been typed meanwhile, which is sent next.
      if (unsaved.get(field) !== change) continue
      if (!change.failure || (isFinal && change.failure.is === 'refused')) unsaved.delete(field)
      if (!change.failure) {
        isAnySaved = true
        change.saved?.()
      } else if (failure?.is !== 'refused') failure = change.failure
    }
    // Whoever has refused something has told so, and that is what the user must read.
    if (isAnySaved && !failure) showToast('修改成功')
    return failure
  }

  function queue(isFinal = false) {
    const turn = last.then(() => sendAll(isFinal))
    last = turn
    return turn
  }

  /** Finds the records in an answer that have been changed since. */
  function eachChanged(answer: unknown, found: (record: object, field: string, change: Change) => void) {
    if (!answer || typeof answer !== 'object') return
    for (const [field, change] of unsaved) if ('id' in answer && answer.id === change.id) found(answer, field, change)
    Object.values(answer).forEach((part) => eachChanged(part, found))
  }

  /** Goes on with what is typed meanwhile. */
  async function settle(): Promise<Failure | undefined> {
    const failure = await queue(true)
    return failure || !unsaved.size ? failure : settle()
  }

  return {
    save(change: Change) {
      unsaved.set(`${change.id} ${Object.keys(change.values).join()}`, change)
      return queue()
    },
    /**
     * An answer whose fields can be typed into, with what the server doesn't know yet. What was typed into records that
     * were shown, and are gone now, is no longer to be saved.
     */
    async read<T extends object>(call: Promise<ApiResponse<T>>, shown?: () => unknown) {
      const reply = await editable(call)
      if (!reply.status) return reply
      const kept = new Set<string>()
      eachChanged(reply.data, (record, field, { values }) => {
        kept.add(field)
        Object.assign(record, values)
      })
      eachChanged(shown?.(), (_, field) => kept.has(field) || unsaved.delete(field))
      return reply
    },
    /** Tries to save all that the screen shows. What is refused now is given up, so the quotation must be read anew. */
    settle,
    failed: () => [...unsaved.values()].flatMap(({ failure, values }) => (failure ? values : [])),
  }
}

type Changes = ReturnType<typeof createChanges>

const changesKey: InjectionKey<Changes> = Symbol('changes')

/** Each quotation that is open has its own. */
export function provideChanges() {
  const changes = createChanges()
  provide(changesKey, changes)
  return changes
}

export const useChanges = () => inject(changesKey, createChanges, true)
