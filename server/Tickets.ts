import { createHash, randomBytes } from 'node:crypto'

export interface Ticket {
  to: string
  until: number
}

/** Who reads the store must not be able to sign in with what stands there. */
const digest = (ticket: string): string => createHash('sha256').update(ticket).digest('base64url')

/** Whoever asks for more gets them, and the oldest go. */
const MOST = 5_000

/** Words that prove something for a while. */
export class Tickets {
  readonly #now: () => number
  readonly #life: number
  readonly #given: Record<string, Ticket>
  readonly #oldest: string[]

  /** `given` is where they are kept, for those that outlive the server. */
  constructor(now: () => number, life: number, given: Record<string, Ticket> = {}) {
    this.#now = now
    this.#life = life
    this.#given = given
    this.#oldest = Object.keys(given).sort((a, b) => (given[a]?.until ?? 0) - (given[b]?.until ?? 0))
  }

  give(to: string): string {
    const now = this.#now()
    const ticket = randomBytes(16).toString('hex')
    const key = digest(ticket)
    this.#given[key] = { to, until: now + this.#life }
    this.#oldest.push(key)
    while (this.#oldest.length > MOST || this.#isOver(this.#oldest[0], now)) {
      const [oldest = ''] = this.#oldest.splice(0, 1)
      delete this.#given[oldest]
    }
    return ticket
  }

  #isOver(key = '', now: number): boolean {
    return (this.#given[key]?.until ?? 0) < now
  }

  isFrom(ticket: string, to: string): boolean {
    const given = this.#given[digest(ticket)]
    return given?.to === to && given.until >= this.#now()
  }

  /** Counts once. */
  take(ticket: string, to: string): boolean {
    return this.isFrom(ticket, to) && delete this.#given[digest(ticket)]
  }
}
