import { NetAPI } from './NetAPI'

/** One of several that the player chooses. He may think better of it before the server has answered. */
export class Choice<T> {
  readonly #now: () => T
  readonly #ask: (wanted: T) => void
  /** What was asked for last, until that is answered. */
  #asked: { readonly wanted: T } | undefined

  /** `now` tells what the server knows, and `ask` asks it for another one. */
  constructor(now: () => T, ask: (wanted: T) => void) {
    this.#now = now
    this.#ask = ask
  }

  /** What it will be once all is answered. */
  get wanted(): T {
    return this.#asked ? this.#asked.wanted : this.#now()
  }
  set wanted(wanted: T) {
    if (wanted === this.wanted) return
    const asked = { wanted }
    this.#asked = asked
    this.#ask(wanted)
    NetAPI.afterAnswers(() => {
      if (this.#asked === asked) this.#asked = undefined
    })
  }
}
