/** Rate limit: allows `atOnce` actions in a row after a rest, then `perSecond` actions a second. */
export class Pace {
  readonly #perSecond: number
  readonly #atOnce: number
  readonly #now: () => number
  #left: number
  #last: number

  constructor(perSecond: number, atOnce: number, now = () => performance.now()) {
    this.#perSecond = perSecond
    this.#atOnce = atOnce
    this.#now = now
    this.#left = atOnce
    this.#last = now()
  }

  /** Counts one action. Returns false if it exceeds the limit. */
  take(): boolean {
    const now = this.#now()
    const rest = Math.max(0, now - this.#last) / 1000
    this.#left = Math.min(this.#atOnce, this.#left + rest * this.#perSecond)
    this.#last = now
    if (this.#left < 1) return false
    this.#left--
    return true
  }
}
