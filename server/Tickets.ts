import { createHash, randomBytes } from 'node:crypto'

/** A saved ticket, without its secret text. */
export interface Ticket {
  /** The account or character for which it is valid. */
  to: string
  until: number
  /** A player has entered the world with it. */
  isHeld?: true
}

/** Only digests of tickets are saved, so that nobody can sign in with a leaked file. */
const digest = (ticket: string): string => createHash('sha256').update(ticket).digest('base64url')

/** Maximum number of tickets of one account, and in total. New ones replace the oldest. */
const MOST_OF_ONE = 10
const MOST = 5_000

/** Random secret texts that prove for a while who somebody is. */
export class Tickets {
  readonly #now: () => number
  readonly #life: number
  readonly #given: Record<string, Ticket>
  /** The digests, oldest first: of unused tickets, and of those with which a player has entered the world. */
  readonly #loose = new Set<string>()
  readonly #held = new Set<string>()
  /** The digests of each account. */
  readonly #ofOne = new Map<string, Set<string>>()

  /** `life` is how long tickets are valid, in ms. `given` is an object in the store if they must survive a restart. */
  constructor(now: () => number, life: number, given: Record<string, Ticket> = {}) {
    this.#now = now
    this.#life = life
    this.#given = given
    for (const [key] of Object.entries(given).sort((a, b) => a[1].until - b[1].until)) this.#note(key)
  }

  /** Makes a ticket. */
  give(to: string): string {
    const now = this.#now()
    for (const keys of [this.#loose, this.#held])
      for (const key of keys) {
        if ((this.#given[key]?.until ?? 0) >= now) break
        this.#forget(key)
      }
    const own = [...(this.#ofOne.get(to) ?? [])]
    if (own.length >= MOST_OF_ONE) this.#forget(own.find(key => this.#loose.has(key)) ?? own[0])
    else if (this.#loose.size + this.#held.size >= MOST)
      this.#forget(this.#loose.values().next().value ?? this.#held.values().next().value)
    const ticket = randomBytes(16).toString('hex')
    const key = digest(ticket)
    this.#given[key] = { to, until: now + this.#life }
    this.#note(key)
    return ticket
  }

  #note(key: string): void {
    const { to = '', isHeld } = this.#given[key] ?? {}
    ;(isHeld ? this.#held : this.#loose).add(key)
    const own = this.#ofOne.get(to) ?? new Set()
    this.#ofOne.set(to, own.add(key))
  }
  #forget(key = ''): void {
    const { to = '' } = this.#given[key] ?? {}
    delete this.#given[key]
    const own = this.#ofOne.get(to)
    for (const keys of [this.#loose, this.#held, own]) keys?.delete(key)
    if (!own?.size) this.#ofOne.delete(to)
  }

  /** Whether a ticket is valid for that account. */
  isFrom(ticket: string, to: string): boolean {
    const given = this.#given[digest(ticket)]
    return given?.to === to && given.until >= this.#now()
  }

  /**
   * Marks a ticket with which a player has entered the world. He needs it again after a broken connection, so unused
   * tickets are deleted first.
   */
  hold(ticket: string): void {
    const key = digest(ticket)
    const given = this.#given[key]
    if (!given || given.isHeld) return
    given.isHeld = true
    this.#loose.delete(key)
    this.#held.add(key)
  }

  /** Checks a ticket that can be used only once. */
  take(ticket: string, to: string): boolean {
    const isValid = this.isFrom(ticket, to)
    if (isValid) this.#forget(digest(ticket))
    return isValid
  }
}
