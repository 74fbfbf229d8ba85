import { createHash, randomBytes } from 'node:crypto'

export interface Ticket {
  to: string
  until: number
}

/** Who reads the store must not be able to sign in with what stands there. */
const digest = (ticket: string): string => createHash('sha256').update(ticket).digest('base64url')

/** Words that prove something for a while. */
export class Tickets {
  readonly #now: () => number
  readonly #life: number
  readonly #given: Record<string, Ticket>

  /** `given` is where they are kept, for those that outlive the server. */
  constructor(now: () => number, life: number, given: Record<string, Ticket> = {}) {
    this.#now = now
    this.#life = life
    this.#given = given
  }

  give(to: string): string {
    const now = this.#now()
    for (const [key, { until }] of Object.entries(this.#given)) if (until < now) delete this.#given[key]
    const ticket = randomBytes(16).toString('hex')
    this.#given[digest(ticket)] = { to, until: now + this.#life }
    return ticket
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
