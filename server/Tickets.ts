import { randomBytes } from 'node:crypto'

/** Words that prove something for a while. */
export class Tickets {
  readonly #now: () => number
  readonly #life: number
  readonly #given = new Map<string, { to: string; until: number }>()

  constructor(now: () => number, life: number) {
    this.#now = now
    this.#life = life
  }

  give(to: string): string {
    const now = this.#now()
    for (const [ticket, { until }] of this.#given) if (until < now) this.#given.delete(ticket)
    const ticket = randomBytes(16).toString('hex')
    this.#given.set(ticket, { to, until: now + this.#life })
    return ticket
  }

  isFrom(ticket: string, to: string): boolean {
    const given = this.#given.get(ticket)
    return given?.to === to && given.until >= this.#now()
  }

  /** Counts once. */
  take(ticket: string, to: string): boolean {
    return this.isFrom(ticket, to) && this.#given.delete(ticket)
  }
}
