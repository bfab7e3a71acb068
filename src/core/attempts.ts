import { randomUuid } from './random'
import { onceASession } from './session'

/** A request that changes something, and the key by which the server knows it again. */
interface Write {
  content: string
  key: string
  /** No answer has come. */
  isLost?: boolean
}

/**
 * A connection can break after the server has acted and before its answer comes. The browser then sends the same request
 * again by itself, or the user taps again. So each write has a key, on which the server acts once.
 *
 * An attempt is what one tap sends, in one step or several. Where one of its answers is missing, whatever the next attempt
 * sends alike repeats it, with the same key. Anything else is a new wish: on, off and on again act three times.
 */
class Attempts {
  private underWay = 0
  private isBeginning = false
  private isRepetition = false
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
    if (this.isBeginning) this.begin()
    // As long as something else is on its way, one tap can't be told from the next.
    const last = this.sent.at(-1)
    if (last?.isLost && last.content === content) {
      last.isLost = false
      return last.key
    }
    const known = this.repeatable.find((write) => write.content === content)
    if (known) this.isRepetition = true
    this.repeatable = this.repeatable.filter((other) => other !== known)
    const key = known?.key ?? randomUuid()
    this.sent.push({ content, key })
    return key
  }

  missAnswer(key: string) {
    const write = this.sent.find((write) => write.key === key)
    if (write) write.isLost = true
  }

  /** The user has seen what has become of it: sent again, it is meant again. */
  forget() {
    this.sent = []
  }

  private begin() {
    // What a repetition has not come to yet is still to be repeated.
    const left = this.isRepetition ? this.repeatable : []
    this.repeatable = this.sent.some(({ isLost }) => isLost) ? [...this.sent, ...left] : []
    this.sent = []
    this.isBeginning = this.isRepetition = false
  }
}

export const attempts = onceASession(() => new Attempts())

/** Whatever the work sends belongs to one tap of the user. Whoever lets the user wait under the overlay has it already. */
export const attempt = <T>(work: () => Promise<T>) => attempts().run(work)
