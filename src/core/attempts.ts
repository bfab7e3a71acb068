import { randomUuid } from './random'
import { onceASession } from './session'

/** A request that changes something, and the key by which the server knows it again. */
interface Write {
  content: string
  key: string
}

/**
 * A connection can break after the server has acted and before its answer comes. The browser then sends the same request
 * again by itself, or the user taps again. So each write has a key, on which the server acts once.
 *
 * An attempt is what one tap sends, in one step or several. Where one of its answers is missing and the next attempt
 * begins alike, that one repeats it, with the same keys. Anything else is a new wish: on, off and on again act three times.
 */
class Attempts {
  private underWay = 0
  private isBeginning = false
  private isUnanswered = false
  private sent: Write[] = []
  private repeatable: Write[] = []

  async run<T>(act: () => Promise<T>) {
    if (!this.underWay) this.isBeginning = true
    this.underWay++
    try {
      return await act()
    } finally {
      this.underWay--
    }
  }

  keyOf(content: string) {
    if (!this.underWay) return randomUuid()
    if (this.isBeginning) this.begin(content)
    const known = this.repeatable.findIndex((write) => write.content === content)
    const write = this.repeatable.splice(known, known < 0 ? 0 : 1)[0] ?? { content, key: randomUuid() }
    this.sent.push(write)
    return write.key
  }

  missAnswer(key: string) {
    if (this.sent.some((write) => write.key === key)) this.isUnanswered = true
  }

  private begin(content: string) {
    const before = this.isUnanswered ? [...this.sent, ...this.repeatable] : []
    this.repeatable = before.some((write) => write.content === content) ? before : []
    this.sent = []
    this.isUnanswered = this.isBeginning = false
  }
}

export const attempts = onceASession(() => new Attempts())

/** Whatever the work sends belongs to one tap of the user. Whoever lets the user wait under the overlay has it already. */
export const attempt = <T>(work: () => Promise<T>) => attempts().run(work)
