/** Chance that falls the same way at every start: a name gives a series of its own. */
export class Random {
  private state = 2166136261

  constructor(name: string) {
    for (const letter of name) this.state = Math.imul(this.state ^ letter.codePointAt(0)!, 16777619)
  }

  /** From 0 up to, but not including, 1. */
  next() {
    this.state = (this.state + 0x6d2b79f5) | 0
    let mixed = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }

  chance(share: number) {
    return this.next() < share
  }

  /** A whole number between the two, both included. */
  whole(from: number, to: number) {
    return from + Math.floor(this.next() * (to - from + 1))
  }

  /** A moment of that day at which people work. */
  atWork(day: number) {
    return new Date(day).setHours(this.whole(9, 19), this.whole(0, 59))
  }

  pick<T>(list: readonly T[]): T {
    return list[this.whole(0, list.length - 1)]!
  }

  /** Some entries of the list, each at most once, in the list's order. */
  some<T>(list: readonly T[], count: number): T[] {
    const chosen = new Set<T>()
    while (chosen.size < Math.min(count, list.length)) chosen.add(this.pick(list))
    return list.filter((entry) => chosen.has(entry))
  }
}
