import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import Database from 'libsql'
import BackgroundDatabase from 'libsql/promise'
import { Trouble } from '../settings'
import { Copies } from './Copies'
import { FORMAT, lock, problemOf, remedyOf, STORE, unlock } from './database'
import { parseKept } from './formerNames'
import { split } from './rows'

/** A row to write; one without a text goes. */
export interface Row {
  table: string
  id: string
  text: string | undefined
}
/** With what its text says. */
export interface FullRow extends Row {
  value: unknown
}

/** The file of the store. */
export class StoreFile {
  readonly #folder: string
  readonly #file: string
  readonly #copies: Copies
  readonly #log: (line: string) => void
  readonly #lock: Database.Database
  readonly #db: Database.Database
  /** Does what takes long on a thread of its own. */
  readonly #background: BackgroundDatabase
  /** Entries that could not be read, now or earlier, as "table id". */
  readonly damaged = new Set<string>()

  constructor(folder: string, log: (line: string) => void) {
    this.#folder = folder
    this.#file = join(folder, STORE)
    this.#log = log
    this.#lock = lock(folder)
    try {
      this.#copies = new Copies(folder)
      this.#db = this.#open()
      this.#background = new BackgroundDatabase(this.#file, {})
    } catch (error) {
      unlock(this.#lock)
      throw error
    }
  }

  #open(): Database.Database {
    let db: Database.Database | undefined
    try {
      db = new Database(this.#file)
      // what waits for the disk is left to `sync`
      db.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 0')
      const problem = problemOf(db)
      if (problem) throw new Trouble(`${this.#file} ${problem}. ${this.#copies.wayBack}`)
      const columns = '("table" TEXT, id TEXT, text TEXT, PRIMARY KEY ("table", id)) WITHOUT ROWID'
      db.exec(`CREATE TABLE IF NOT EXISTS entries ${columns}; CREATE TABLE IF NOT EXISTS damaged ${columns}`)
      db.exec(`PRAGMA user_version = ${FORMAT}`)
      if (!db.prepare('SELECT 1 FROM entries').get() && this.#copies.newest)
        throw new Trouble(`${this.#file} is empty, and it was not. ${this.#copies.wayBack}`)
      return db
    } catch (error) {
      db?.close()
      if (error instanceof Trouble) throw error
      const remedy = remedyOf(this.#folder, error)
      if (remedy) throw remedy
      throw new Trouble(`${this.#file} can't be used (${(error as Error).message}). ${this.#copies.wayBack}`)
    }
  }

  /** All rows. An entry of which one can't be read is put aside whole, and harms no other. */
  load(): FullRow[] {
    // bytes that are no text would end the database's own way of reading
    const raw = this.#db.prepare(`SELECT ${BYTES} FROM entries`).all() as Record<
      keyof Row,
      Uint8Array | null
    >[]
    const rows = raw.map(row => {
      const text = read(row.text)
      const table = read(row.table)
      return { table, id: read(row.id), text, value: parse(text, split(table)[1]) }
    })
    const whole = new Set(rows.map(({ table, id }) => `${table} ${id}`))
    const broken = new Set<string>()
    for (const row of rows) {
      const [table, part] = split(row.table)
      const isFine = row.value !== undefined && (!part || whole.has(`${table} ${row.id}`))
      if (isFine) continue
      // without its counters the server would give ids that others have
      if (!row.id) throw this.#refuse(table)
      broken.add(`${table} ${row.id}`)
    }
    const isBroken = ({ table, id }: Row) => broken.has(`${split(table)[0]} ${id}`)
    if (broken.size) this.#putAside(rows.filter(isBroken))
    for (const { table, id } of this.#db.prepare('SELECT "table", id FROM damaged').all() as Row[])
      this.damaged.add(`${split(table)[0]} ${id}`)
    return rows.filter(row => !isBroken(row))
  }

  /** Leaves all files as they are. */
  #leave(): void {
    this.#background.close()
    this.#db.close()
    unlock(this.#lock)
  }

  #refuse(name: string): Trouble {
    this.#leave()
    return new Trouble(`The value ${name} in ${this.#file} can't be read. ${this.#copies.wayBack}`)
  }

  #putAside(rows: readonly Row[]): void {
    const put = this.#db.prepare('INSERT OR REPLACE INTO damaged VALUES (?, ?, ?)')
    this.#whole(() => {
      for (const { table, id, text } of rows) put.run(table, id, text)
      this.#change(rows.map(({ table, id }) => ({ table, id, text: undefined })))
    })
    const names = new Set(rows.map(({ table, id }) => `${id} of ${split(table)[0]}`))
    for (const name of names) this.#log(`${name} is damaged, and now in the table "damaged".`)
    this.#log(this.#copies.wayBack)
  }

  /** All or nothing. */
  write(rows: readonly Row[]): void {
    this.#whole(() => this.#change(rows))
  }

  #change(rows: readonly Row[]): void {
    const put = this.#db.prepare('INSERT OR REPLACE INTO entries VALUES (?, ?, ?)')
    const remove = this.#db.prepare('DELETE FROM entries WHERE "table" = ? AND id = ?')
    for (const { table, id, text } of rows)
      if (text === undefined) remove.run(table, id)
      else put.run(table, id, text)
  }

  #whole(work: () => void): void {
    this.#db.exec('BEGIN IMMEDIATE')
    try {
      work()
      this.#db.exec('COMMIT')
    } catch (error) {
      // a full disk has ended it already
      if (this.#db.inTransaction) this.#db.exec('ROLLBACK')
      throw error
    }
  }

  /** What was written outlives a power cut too. */
  async sync(): Promise<void> {
    await this.#background.exec('PRAGMA wal_checkpoint(PASSIVE)')
  }

  /** Makes a copy when one is due. */
  async copy(isDue = false): Promise<void> {
    await this.#copies.make(
      draft => this.#background.exec(`VACUUM INTO '${draft.replaceAll("'", "''")}'`),
      isDue,
    )
  }

  async close(): Promise<void> {
    this.#background.close()
    // its thread may need a moment to let go
    for (let i = 0; i < 100 && !this.#join(); i++) await setTimeout(10)
    this.#db.close()
    unlock(this.#lock)
  }

  /**
   * Makes one file of the store that is whole by itself. Statements that nobody has collected yet keep it open even
   * after its end, but no longer in anybody's way.
   */
  #join(): boolean {
    try {
      this.#db.exec('PRAGMA journal_mode = DELETE')
      return true
    } catch {
      return false
    }
  }

  /** What the one file of former versions held. It stays as it is. */
  former(): object {
    const file = join(this.#folder, 'world.json')
    if (!existsSync(file)) return {}
    try {
      const { format: _, ...kept } = parseKept(readFileSync(file, 'utf8')) as Record<string, unknown>
      return kept
    } catch {
      this.#leave()
      throw new Trouble(`${file} can't be read. Put it elsewhere to begin a new world.`)
    }
  }
}

const BYTES = ['"table"', 'id', 'text'].map(name => `CAST(${name} AS BLOB) ${name}`).join(', ')
const decoder = new TextDecoder('utf-8')
// no bytes at all come as nothing
const read = (bytes: Uint8Array | null): string => (bytes ? decoder.decode(bytes) : '')

/** Nothing for what can't be read; what is kept is never null. */
function parse(text: string, part?: string): unknown {
  try {
    return parseKept(text, part) ?? undefined
  } catch {
    return undefined
  }
}
