/** Null while nobody knows whom the server answers for: it is just being moved to another company. */
type Session = number | null

let read: () => Session = () => 0

/** The store of the session tells which one is open. */
export const connectSession = (current: () => Session) => void (read = current)

/**
 * A sign-in, a log-out and a change of company each begin another session. What was learnt in one holds in no other:
 * whoever keeps something for later compares this, so that nothing has to be emptied.
 */
export const currentSession = () => read()

/** Gives what was made in this session, or makes it. */
export function onceASession<T>(make: () => T) {
  let kept: { session: Session; value: T } | undefined
  return () => {
    const session = currentSession()
    if (kept?.session !== session) kept = { session, value: make() }
    return kept.value
  }
}

/** The same for each of many things, told apart by their ids. */
export function onceASessionFor<T>(make: (id: string) => T) {
  const kept = onceASession(() => new Map<string, T>())
  return (id: string) => {
    const all = kept()
    if (!all.has(id)) all.set(id, make(id))
    return all.get(id)!
  }
}

const underWay = onceASession(() => new Map<string, Promise<unknown>>())

/** Whoever asks the same while an answer is on its way gets that one. */
export function askOnce<Answer>(question: string, ask: () => Promise<Answer>) {
  const answers = underWay()
  const answer = answers.get(question) ?? ask().finally(() => answers.delete(question))
  answers.set(question, answer)
  return answer as Promise<Answer>
}
