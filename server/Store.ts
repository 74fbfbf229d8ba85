import type { Role } from './Role'
import { type Change, StoreFile } from './StoreFile'
import type { Ticket } from './Tickets'

export interface Account {
  name: string
  /** Ids of its characters, oldest first. */
  roles: string[]
  /** Indexes of the servers that it played on. */
  history: number[]
  frozen?: boolean
  /** Comes in before the opening and during maintenance. */
  white?: boolean
}

/**
 * Everything that outlives the server. Features add what they keep for all players together, always optional. What
 * has many entries, as the guilds, is an object by their ids: each entry is stored by itself.
 */
export interface Kept {
  /** When the server opened its doors for the first time. */
  openTime: number
  /** How often the server was merged with others, and when it was the last time. */
  merged?: { count: number; time: number }
  /** Milliseconds by which the game's clock was put forward. */
  ahead: number
  /** Only accounts of the white list come in. */
  maintenance: boolean
  /** What phones update their game to. */
  clientVersion: string
  lastRole: number
  /** What the login service gave out: clients come back with it after a restart. */
  tickets?: Record<string, Ticket>
  accounts: Record<string, Account>
  roles: Record<string, Role>
}

type Values = Record<string, unknown>

/** An entry that was looked at may still be changed for so many ms by whoever has it. */
const HELD = 600_000
/** So many other entries are compared at each save, should one have been held for longer. */
const SWEEP = 20

/** One value of the kept ones: an entry of a table, or a value by itself, whose id is empty. */
const keyOf = (table: string, id: string) => `${table}\0${id}`
const isTable = (value: unknown): value is Values =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/**
 * Holds everything in memory, and writes what has changed since the last save as one whole: a trade is on the disk with
 * both of its characters or not at all. Whoever changes something need not say so.
 */
export class Store {
  readonly kept: Kept
  /** Why the last save failed; nothing of it is lost while the server runs. */
  trouble: unknown
  readonly #file: StoreFile
  readonly #written = new Map<string, string>()
  readonly #tables = new Map<string, Values>()
  /** When an entry was last looked at, by its key. */
  readonly #touched = new Map<string, number>()
  #sweep: Iterator<string> | undefined

  constructor(folder: string, fresh: () => Kept, log: (line: string) => void = () => {}) {
    this.#file = new StoreFile(folder, log)
    const values: Values = this.#follow()
    this.kept = values as unknown as Kept
    const { records, isNew } = this.#file.load()
    for (const [table, id, value, text] of records) {
      this.#written.set(keyOf(table, id), text)
      if (!id) values[table] = value
      else (this.#tables.get(table) ?? this.#begin(values, table))[id] = value
    }
    for (const [key, value] of Object.entries(isNew ? { ...fresh(), ...this.#file.former() } : fresh()))
      if (!(key in values)) values[key] = value
    if (!isNew) return
    this.save()
    if (this.trouble) throw this.trouble
    this.#file.formerIsIn()
  }

  #begin(values: Values, table: string): Values {
    values[table] = {}
    return this.#tables.get(table) as Values
  }

  /** Top values as they are, but tables so that it is known which of their entries somebody has. */
  #follow(): Values {
    const tables = new Map<string, Values>()
    return new Proxy<Values>(Object.create(null), {
      get: (values, key) => tables.get(String(key)) ?? values[String(key)],
      set: (values, key, value) => {
        const name = String(key)
        this.#drop(name)
        tables.delete(name)
        values[name] = value
        if (!isTable(value)) return true
        // looked up by names that clients send: "constructor" must find nothing
        const entries: Values = Object.assign(Object.create(null), value)
        values[name] = entries
        this.#tables.set(name, entries)
        for (const id of Object.keys(entries)) this.touch(name, id)
        tables.set(name, this.#watch(name, entries))
        return true
      },
      deleteProperty: (values, key) => {
        this.#drop(String(key))
        tables.delete(String(key))
        return delete values[String(key)]
      },
    })
  }

  /** What it had must be taken from the disk. */
  #drop(name: string): void {
    for (const id of ['', ...Object.keys(this.#tables.get(name) ?? {})]) this.touch(name, id)
    this.#tables.delete(name)
  }

  #watch(table: string, entries: Values): Values {
    const touch = (id: string | symbol) => this.touch(table, String(id))
    return new Proxy(entries, {
      get: (target, id) => {
        touch(id)
        return target[String(id)]
      },
      set: (target, id, value) => {
        touch(id)
        target[String(id)] = value
        return true
      },
      deleteProperty: (target, id) => {
        touch(id)
        return delete target[String(id)]
      },
    })
  }

  /** Somebody has the entry, and may change it. Looking it up says so by itself. */
  touch(table: string, id: string): void {
    this.#touched.set(keyOf(table, id), performance.now())
  }

  /** Writes what has changed; `trouble` says whether that went well. */
  save(): void {
    const changes = [...this.#changes(this.#candidates())]
    if (changes.length || this.trouble) this.#write(changes)
  }

  #write(changes: Change[]): void {
    try {
      this.#file.write(changes)
      this.trouble = undefined
    } catch (error) {
      this.trouble = error
      return
    }
    for (const [table, id, text] of changes)
      if (text === undefined) this.#written.delete(keyOf(table, id))
      else this.#written.set(keyOf(table, id), text)
  }

  *#candidates(): Iterable<string> {
    const now = performance.now()
    for (const [key, time] of this.#touched) {
      yield key
      if (now - time > HELD) this.#touched.delete(key)
    }
    for (let i = 0; i < SWEEP; i++) {
      const next = (this.#sweep ??= this.#written.keys()).next()
      if (next.done) {
        this.#sweep = undefined
        return
      }
      yield next.value
    }
  }

  *#changes(candidates: Iterable<string>): Iterable<Change> {
    const values = this.kept as unknown as Values
    for (const table of Object.keys(values))
      if (!this.#tables.has(table)) yield* this.#change(table, '', values[table])
    for (const key of new Set(candidates)) {
      const [table = '', id = ''] = key.split('\0')
      const entries = this.#tables.get(table)
      // a value by itself was compared above
      if (id || entries || !(table in values)) yield* this.#change(table, id, id ? entries?.[id] : undefined)
    }
  }

  *#change(table: string, id: string, value: unknown): Iterable<Change> {
    const text = JSON.stringify(value) as string | undefined
    if (text !== this.#written.get(keyOf(table, id))) yield [table, id, text]
  }

  /** A copy of each day is kept beside the store. */
  copy(): void {
    this.#file.copy()
  }

  /** The last save, of everything; after it another server may have the folder. */
  close(): void {
    const all = [...this.#tables].flatMap(([table, entries]) =>
      Object.keys(entries).map(id => keyOf(table, id)),
    )
    this.#write([...this.#changes([...all, ...this.#written.keys()])])
    this.#file.close()
    if (this.trouble) throw this.trouble
  }
}
