import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import Database from 'libsql'
import BackgroundDatabase from 'libsql/promise'
import { SetupError } from '../settings'
import { Copies } from './Copies'
import { FORMAT, lock, problemOf, remedyOf, STORE, unlock } from './database'
import { parseKept } from './formerNames'
import { splitName } from './rows'

/** A row of the file. Writing one without a text deletes it. */
export interface Row {
  table: string
  id: string
  text: string | undefined
}
/** A row with its parsed value. */
export interface FullRow extends Row {
  value: unknown
}

/** The SQLite file with all saved data. */
export class StoreFile {
  readonly #folder: string
  readonly #file: string
  readonly #copies: Copies
  readonly #log: (line: string) => void
  readonly #lock: Database.Database
  readonly #db: Database.Database
  /** A second connection on its own thread, for slow work. */
  readonly #background: BackgroundDatabase
  /** Damaged entries as "table id", from this start or an earlier one. */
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
      // without waiting for the disk: `sync` does that
      db.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 0')
      const problem = problemOf(db)
      if (problem) throw new SetupError(`${this.#file} ${problem}. ${this.#copies.restoreHint}`)
      const columns = '("table" TEXT, id TEXT, text TEXT, PRIMARY KEY ("table", id)) WITHOUT ROWID'
      db.exec(`CREATE TABLE IF NOT EXISTS entries ${columns}; CREATE TABLE IF NOT EXISTS damaged ${columns}`)
      db.exec(`PRAGMA user_version = ${FORMAT}`)
      // copies are only made once there are entries
      if (!db.prepare('SELECT 1 FROM entries').get() && this.#copies.newest)
        throw new SetupError(`${this.#file} is empty, and it was not. ${this.#copies.restoreHint}`)
      return db
    } catch (error) {
      db?.close()
      if (error instanceof SetupError) throw error
      const remedy = remedyOf(this.#folder, error)
      if (remedy) throw remedy
      throw new SetupError(
        `${this.#file} can't be used (${(error as Error).message}). ${this.#copies.restoreHint}`,
      )
    }
  }

  /** Reads all rows. If one row of an entry is damaged, the whole entry is moved to the table "damaged". */
  load(): FullRow[] {
    // read as bytes, because the database fails at invalid text
    const raw = this.#db.prepare(`SELECT ${BYTES} FROM entries`).all() as Record<
      keyof Row,
      Uint8Array | null
    >[]
    const rows = raw.map(row => {
      const text = read(row.text)
      const table = read(row.table)
      return { table, id: read(row.id), text, value: parse(text, splitName(table)[1]) }
    })
    const rowNames = new Set(rows.map(({ table, id }) => `${table} ${id}`))
    const broken = new Set<string>()
    for (const row of rows) {
      const [table, part] = splitName(row.table)
      // a part of an entry, such as a character's items, is useless without the row of its plain values
      const isFine = row.value !== undefined && (!part || rowNames.has(`${table} ${row.id}`))
      if (isFine) continue
      // single values, such as counters for ids, are necessary
      if (!row.id) throw this.#refuse(table)
      broken.add(`${table} ${row.id}`)
    }
    const isBroken = ({ table, id }: Row) => broken.has(`${splitName(table)[0]} ${id}`)
    if (broken.size) this.#putAside(rows.filter(isBroken))
    for (const { table, id } of this.#db.prepare('SELECT "table", id FROM damaged').all() as Row[])
      this.damaged.add(`${splitName(table)[0]} ${id}`)
    return rows.filter(row => !isBroken(row))
  }

  /** Closes the files without a change. */
  #closeUnchanged(): void {
    this.#background.close()
    this.#db.close()
    unlock(this.#lock)
  }

  #refuse(name: string): SetupError {
    this.#closeUnchanged()
    return new SetupError(`The value ${name} in ${this.#file} can't be read. ${this.#copies.restoreHint}`)
  }

  #putAside(rows: readonly Row[]): void {
    const put = this.#db.prepare('INSERT OR REPLACE INTO damaged VALUES (?, ?, ?)')
    this.#inTransaction(() => {
      for (const { table, id, text } of rows) put.run(table, id, text)
      this.#change(rows.map(({ table, id }) => ({ table, id, text: undefined })))
    })
    const names = new Set(rows.map(({ table, id }) => `${id} of ${splitName(table)[0]}`))
    for (const name of names) this.#log(`${name} is damaged, and now in the table "damaged".`)
    this.#log(this.#copies.restoreHint)
  }

  /** Writes all rows, or none if that fails. */
  write(rows: readonly Row[]): void {
    this.#inTransaction(() => this.#change(rows))
  }

  #change(rows: readonly Row[]): void {
    const put = this.#db.prepare('INSERT OR REPLACE INTO entries VALUES (?, ?, ?)')
    const remove = this.#db.prepare('DELETE FROM entries WHERE "table" = ? AND id = ?')
    for (const { table, id, text } of rows)
      if (text === undefined) remove.run(table, id)
      else put.run(table, id, text)
  }

  #inTransaction(work: () => void): void {
    this.#db.exec('BEGIN IMMEDIATE')
    try {
      work()
      this.#db.exec('COMMIT')
    } catch (error) {
      // a full disk has ended the transaction already
      if (this.#db.inTransaction) this.#db.exec('ROLLBACK')
      throw error
    }
  }

  /** Writes everything to the disk itself, so that it survives a power cut. */
  async sync(): Promise<void> {
    await this.#background.exec('PRAGMA wal_checkpoint(PASSIVE)')
  }

  /** Makes a copy if one is due by the clock, or in any case if `isNeeded`. */
  async copy(isNeeded: boolean): Promise<void> {
    await this.#copies.make(
      draft => this.#background.exec(`VACUUM INTO '${draft.replaceAll("'", "''")}'`),
      isNeeded,
    )
  }

  async close(): Promise<void> {
    this.#background.close()
    // its thread may need a moment to release the file
    for (let i = 0; i < 100 && !this.#mergeJournal(); i++) await setTimeout(10)
    this.#db.close()
    unlock(this.#lock)
  }

  /**
   * Merges SQLite's journal into the file, so that the file is complete by itself. Otherwise statements that aren't
   * garbage collected yet would keep the journal open after `close`. Returns false while the background thread still
   * uses the file.
   */
  #mergeJournal(): boolean {
    try {
      this.#db.exec('PRAGMA journal_mode = DELETE')
      return true
    } catch {
      return false
    }
  }

  /** The data of older versions, which used a JSON file. The file stays unchanged. */
  readFormerFile(): object {
    const file = join(this.#folder, 'world.json')
    if (!existsSync(file)) return {}
    try {
      const { format: _, ...kept } = parseKept(readFileSync(file, 'utf8')) as Record<string, unknown>
      return kept
    } catch {
      this.#closeUnchanged()
      throw new SetupError(`${file} can't be read. Put it elsewhere to begin a new world.`)
    }
  }
}

/** The columns of a row, read as bytes. */
const BYTES = ['"table"', 'id', 'text'].map(name => `CAST(${name} AS BLOB) ${name}`).join(', ')
const decoder = new TextDecoder('utf-8')
// the database returns null for an empty text
const read = (bytes: Uint8Array | null): string => (bytes ? decoder.decode(bytes) : '')

/** The value of a text; `undefined` if it is damaged. Saved values are never null. */
function parse(text: string, part?: string): unknown {
  try {
    return parseKept(text, part) ?? undefined
  } catch {
    return undefined
  }
}
