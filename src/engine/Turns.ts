/** Something that waits for its turn. */
export interface Turn {
  /** Its urgency, which may change while it waits: the lowest number comes first. */
  rank(): number
}

/** A queue for work of which only a little runs at the same time. Of all that waits, the most urgent begins next. */
export class Turns {
  /** The most that run at the same time. */
  readonly #limit: number
  readonly #waiting = new Map<Turn, () => void>()
  #running = 0

  constructor(limit: number) {
    this.#limit = limit
  }

  /** Does the work when it is its turn. */
  async take<T>(turn: Turn, work: () => Promise<T>): Promise<T> {
    await new Promise<void>(begin => {
      this.#waiting.set(turn, begin)
      // what is requested together is compared before the first of it begins
      queueMicrotask(() => this.#next())
    })
    try {
      return await work()
    } finally {
      this.#running--
      this.#next()
    }
  }

  /** Begins work at once that still waits, beside all that runs already. */
  hurry(turn: Turn): void {
    const begin = this.#waiting.get(turn)
    if (!begin) return
    this.#waiting.delete(turn)
    this.#running++
    begin()
  }
  /** Gives up a turn, whose work is then never done. Returns false if it has begun already. */
  leave(turn: Turn): boolean {
    return this.#waiting.delete(turn)
  }

  #next(): void {
    while (this.#running < this.#limit && this.#waiting.size) {
      const ranked = [...this.#waiting.keys()].map(turn => ({ turn, rank: turn.rank() }))
      this.hurry(ranked.reduce((first, other) => (other.rank < first.rank ? other : first)).turn)
    }
  }
}
