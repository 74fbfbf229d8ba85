/** Each entry is checked at least once in this many saves. */
const ROUND = 20
/**
 * Characters are still checked in this many saves (an hour) after they have left the world, because a team or a contest
 * may hold their object.
 */
const LINGER = 7_200

/**
 * Finds out which characters may have changed since the last save, so that a save needn't compare all of them: those in
 * the world, those who left it a while ago, and those that were looked up since. To miss nothing, each save also checks
 * a part of the others in turn.
 */
export class ActiveEntries<T> {
  /** The entries themselves, for saving them. */
  readonly entries: Record<string, T>
  /** A view of the entries for all other code, which notes every lookup. */
  readonly table: Record<string, T>
  /** The ids that were looked up since the last save. */
  readonly #touched = new Set<string | symbol>()
  /** The number of the last save in which each character is checked. */
  readonly #until = new Map<string, number>()
  #saves = 0
  #turn = 0

  constructor(entries: Record<string, T>) {
    this.entries = entries
    this.table = new Proxy(entries, {
      get: (all, id) => {
        this.#touched.add(id)
        return Reflect.get(all, id)
      },
      set: (all, id, entry) => {
        this.#touched.add(id)
        return Reflect.set(all, id, entry)
      },
    })
  }

  /** Begins a save. `present` are the characters in the world. */
  beginSave(present: Iterable<string>): void {
    this.#saves++
    for (const id of present) this.#until.set(id, this.#saves + LINGER)
    const ids = Object.keys(this.entries)
    for (let i = 0; i < ids.length / ROUND; i++) this.#touched.add(ids[this.#turn++ % ids.length] ?? '')
  }

  /** Whether an entry may have changed. */
  mayHaveChanged(id: string): boolean {
    return this.#touched.has(id) || (this.#until.get(id) ?? 0) >= this.#saves
  }

  /** Runs after a successful save. */
  endSave(): void {
    this.#touched.clear()
  }
}
