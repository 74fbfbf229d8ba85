import type { Role } from '../base/Role'
import type { Ticket } from '../Tickets'
import { ActiveEntries } from './ActiveEntries'
import { entriesOf } from './rows'
import { SavedValues } from './SavedValues'
import { StoreFile } from './StoreFile'

export interface Account {
  name: string
  /** The ids of its characters, oldest first. */
  roles: string[]
  /** The indexes of the servers on which it has played. */
  history: number[]
  frozen?: boolean
  /** On the white list: it can enter before the opening and during maintenance. */
  white?: boolean
}

/**
 * All saved data. Features declare their own fields here, always optional. Data with many entries, such as guilds, is
 * an object by id: then each entry is saved separately, and a damaged one doesn't affect the others.
 */
export interface Kept {
  /** When the server first opened. */
  openTime: number
  /** How often the server was merged with others, and when it was the last time. */
  merged?: { count: number; time: number }
  /** Ms by which a game master has set the game's clock forward. */
  ahead: number
  /** During maintenance only accounts on the white list can enter. */
  maintenance: boolean
  /** The version to which installed clients update. */
  clientVersion: string
  /** The number of the newest character. */
  lastRole: number
  /** Tickets of the login service, with which clients reconnect after a restart. */
  tickets?: Record<string, Ticket>
  accounts: Record<string, Account>
  roles: Record<string, Role>
}

/**
 * Holds all data in memory as plain objects. Each save finds the changes by itself and writes them in one transaction,
 * so that a trade is saved for both characters or not at all.
 */
export class Store {
  readonly kept: Kept
  /** Why the last save failed. Its changes are still in memory, and belong to the next save. */
  trouble: unknown
  readonly #file: StoreFile
  readonly #written = new SavedValues()
  readonly #roles: ActiveEntries<Role>
  #tending: Promise<void> | undefined

  constructor(folder: string, fresh: () => Kept, log: (line: string) => void = () => {}) {
    this.#file = new StoreFile(folder, log)
    const rows = this.#file.load()
    // must come before `entriesOf`, which puts the parts back into their entries
    this.#written.note(rows)
    const former = rows.length ? {} : this.#file.readFormerFile()
    this.kept = { ...fresh(), ...former, ...entriesOf(rows) }
    // without a prototype, since clients send the names that are looked up: "constructor" must find nothing
    for (const table of [this.kept.accounts, this.kept.roles]) Object.setPrototypeOf(table, null)
    this.#roles = new ActiveEntries(this.kept.roles)
    this.kept.roles = this.#roles.table
  }

  /** Whether the entry with that id is damaged. */
  isDamaged(table: keyof Kept, id: string): boolean {
    return this.#file.damaged.has(`${table} ${id}`)
  }

  /**
   * Saves all changes; `trouble` is set if that fails. With `present`, the ids of the characters in the world, it only
   * checks those that may have changed.
   */
  save(present?: Iterable<string>): void {
    const roles = this.#roles
    if (present) roles.beginSave(present)
    // after a failed save, characters who have left since may have unsaved changes
    const isWhole = !present || this.trouble !== undefined
    const rows = this.#written.changed(
      { ...this.kept, roles: roles.entries },
      (table, id) => !isWhole && table === 'roles' && !roles.mayHaveChanged(id),
    )
    try {
      if (rows.length) this.#file.write(rows)
      this.trouble = undefined
    } catch (error) {
      this.trouble = error
      return
    }
    this.#written.note(rows)
    roles.endSave()
  }

  /** Syncs the saved data to the disk, and makes a copy if one is due. The game goes on meanwhile. */
  tend(): Promise<void> {
    this.#tending ??= this.#syncAndCopy().finally(() => (this.#tending = undefined))
    return this.#tending
  }

  async #syncAndCopy({ isLast = false } = {}): Promise<void> {
    await this.#file.sync()
    // an empty world isn't copied, so that nobody is advised to restore it
    if (Object.keys(this.kept.roles).length) await this.#file.copy(isLast)
  }

  /** Closes the files. Call `save` before. */
  async close(): Promise<void> {
    await this.#tending?.catch(() => {})
    // a failed copy doesn't matter, since the data itself is saved
    await this.#syncAndCopy({ isLast: true }).catch(() => {})
    await this.#file.close()
  }
}
