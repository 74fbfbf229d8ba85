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

/** Maximum number of tickets for one account, and in total. New ones replace the oldest. */
const MOST_OF_ONE = 10
const MOST = 5_000

/** Random secret texts that prove for a while who somebody is. */
export class Tickets {
  readonly #now: () => number
  readonly #life: number
  readonly #tickets: Record<string, Ticket>
  /** The digests, oldest first: of unused tickets, and of those with which a player has entered the world. */
  readonly #unused = new Set<string>()
  readonly #held = new Set<string>()
  /** The digests of each account. */
  readonly #keysByAccount = new Map<string, Set<string>>()

  /** `life` is how long tickets are valid, in ms; `tickets` an object in the store if they must survive a restart. */
  constructor(now: () => number, life: number, tickets: Record<string, Ticket> = {}) {
    this.#now = now
    this.#life = life
    this.#tickets = tickets
    for (const [key] of Object.entries(tickets).sort((a, b) => a[1].until - b[1].until)) this.#note(key)
  }

  /** Makes a ticket for an account or a character. */
  give(to: string): string {
    const now = this.#now()
    // forgets those that have expired: they come first
    for (const keys of [this.#unused, this.#held])
      for (const key of keys) {
        if ((this.#tickets[key]?.until ?? 0) >= now) break
        this.#forget(key)
      }
    const keysOfAccount = [...(this.#keysByAccount.get(to) ?? [])]
    if (keysOfAccount.length >= MOST_OF_ONE)
      this.#forget(keysOfAccount.find(key => this.#unused.has(key)) ?? keysOfAccount[0])
    else if (this.#unused.size + this.#held.size >= MOST)
      this.#forget(this.#unused.values().next().value ?? this.#held.values().next().value)
    const ticket = randomBytes(16).toString('hex')
    const newKey = digest(ticket)
    this.#tickets[newKey] = { to, until: now + this.#life }
    this.#note(newKey)
    return ticket
  }

  #note(key: string): void {
    const { to = '', isHeld } = this.#tickets[key] ?? {}
    ;(isHeld ? this.#held : this.#unused).add(key)
    const keysOfAccount = this.#keysByAccount.get(to) ?? new Set()
    this.#keysByAccount.set(to, keysOfAccount.add(key))
  }
  #forget(key = ''): void {
    const { to = '' } = this.#tickets[key] ?? {}
    delete this.#tickets[key]
    const keysOfAccount = this.#keysByAccount.get(to)
    for (const keys of [this.#unused, this.#held, keysOfAccount]) keys?.delete(key)
    if (!keysOfAccount?.size) this.#keysByAccount.delete(to)
  }

  /** Whether a ticket is valid for that account. */
  isValidFor(ticket: string, to: string): boolean {
    const known = this.#tickets[digest(ticket)]
    return known?.to === to && known.until >= this.#now()
  }

  /**
   * Marks a ticket with which a player has entered the world. He needs it again after a broken connection, so unused
   * tickets are deleted first.
   */
  hold(ticket: string): void {
    const key = digest(ticket)
    const known = this.#tickets[key]
    if (!known || known.isHeld) return
    known.isHeld = true
    this.#unused.delete(key)
    this.#held.add(key)
  }

  /** Checks a ticket that can be used only once. */
  take(ticket: string, to: string): boolean {
    const isValid = this.isValidFor(ticket, to)
    if (isValid) this.#forget(digest(ticket))
    return isValid
  }
}
