import { NetAPI } from './NetAPI'

/** A setting that the player chooses and the server confirms. He may change his mind before the answer arrives. */
export class Choice<T> {
  readonly #now: () => T
  readonly #ask: (wanted: T) => void
  /** The latest request, until it is answered. */
  #request: { readonly wanted: T } | undefined

  /** `now` returns the value that the server has confirmed, and `ask` requests another one. */
  constructor(now: () => T, ask: (wanted: T) => void) {
    this.#now = now
    this.#ask = ask
  }

  /** The value after all requests are answered. */
  get wanted(): T {
    return this.#request ? this.#request.wanted : this.#now()
  }
  set wanted(wanted: T) {
    if (wanted === this.wanted) return
    const request = { wanted }
    this.#request = request
    this.#ask(wanted)
    NetAPI.afterAnswers(() => {
      if (this.#request === request) this.#request = undefined
    })
  }
}
