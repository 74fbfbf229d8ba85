import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import Database from 'libsql'
import { Trouble } from './settings'

/** Grows when an older server could no longer read what a newer one writes. */
const FORMAT = 1
const COPIES = 5

/** The new text of an entry; none for one that is gone. */
export type Change = [table: string, id: string, text: string | undefined]
type Record = [table: string, id: string, value: unknown, text: string]

/**
 * The file of the store: one line for each entry. SQLite itself keeps other servers out for as long as this one runs,
 * whatever ends it.
 */
export class StoreFile {
  readonly #folder: string
  readonly #file: string
  readonly #old: string
  readonly #copies: string
  readonly #db: Database.Database
  readonly #log: (line: string) => void

  constructor(folder: string, log: (line: string) => void) {
    this.#folder = folder
    this.#log = log
    this.#file = join(folder, 'world.sqlite')
    this.#old = join(folder, 'world.json')
    this.#copies = join(folder, 'copies')
    mkdirSync(this.#copies, { recursive: true })
    if (!existsSync(this.#file) && !existsSync(this.#old) && this.#newest)
      throw new Trouble(`${this.#file} is not there any more. ${this.#advice}`)
    this.#db = this.#open()
  }

  #open(): Database.Database {
    let db: Database.Database | undefined
    try {
      db = new Database(this.#file)
      db.exec('PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL')
      db.exec('BEGIN EXCLUSIVE; COMMIT')
      const { user_version: version } = db.prepare('PRAGMA user_version').get() as { user_version: number }
      if (version > FORMAT)
        throw new Trouble(`${this.#file} was written by a newer version of the game. Start that one.`)
      const [{ quick_check: state }] = db.prepare('PRAGMA quick_check(1)').all() as [{ quick_check: string }]
      if (state !== 'ok') throw new Trouble(`${this.#file} is damaged (${state}). ${this.#advice}`)
      const columns = '("table" TEXT, id TEXT, text TEXT, PRIMARY KEY ("table", id)) WITHOUT ROWID'
      db.exec(`CREATE TABLE IF NOT EXISTS entries ${columns}; CREATE TABLE IF NOT EXISTS damaged ${columns}`)
      db.exec(`PRAGMA user_version = ${FORMAT}`)
      return db
    } catch (error) {
      db?.close()
      if (error instanceof Trouble) throw error
      const { code, message } = error as { code?: string; message: string }
      if (code?.startsWith('SQLITE_BUSY'))
        throw new Trouble(
          `Another server has the characters in ${this.#folder}. Choose another folder with DATA=FOLDER.`,
        )
      throw new Trouble(`${this.#file} can't be read (${message}). ${this.#advice}`)
    }
  }

  /** All entries. One that can't be read is put aside, and harms no other. */
  load(): { records: Record[]; isNew: boolean } {
    const rows = this.#db.prepare('SELECT "table", id, text FROM entries').all() as {
      table: string
      id: string
      text: string
    }[]
    const isNew = !rows.length
    if (isNew && this.#newest && !existsSync(this.#old)) {
      this.close()
      throw new Trouble(`${this.#file} is empty, and it was not. ${this.#advice}`)
    }
    const records: Record[] = []
    for (const { table, id, text } of rows)
      try {
        records.push([table, id, JSON.parse(text), text])
      } catch {
        this.#log(`the entry ${id} of ${table} can't be read; it is kept aside, in the table "damaged"`)
        this.#db.prepare('INSERT OR REPLACE INTO damaged VALUES (?, ?, ?)').run(table, id, text)
        this.#db.prepare('DELETE FROM entries WHERE "table" = ? AND id = ?').run(table, id)
      }
    return { records, isNew }
  }

  /** All or nothing. */
  write(changes: readonly Change[]): void {
    const put = this.#db.prepare('INSERT OR REPLACE INTO entries VALUES (?, ?, ?)')
    const remove = this.#db.prepare('DELETE FROM entries WHERE "table" = ? AND id = ?')
    this.#db.transaction(() => {
      for (const [table, id, text] of changes)
        if (text === undefined) remove.run(table, id)
        else put.run(table, id, text)
      // a disk that was full may have room again, which only a write tells
      if (!changes.length) this.#db.exec(`PRAGMA user_version = ${FORMAT}`)
    })()
  }

  /**
   * Leaves one file that is whole by itself. Its lock is given back in so many words, since statements that nobody has
   * collected yet keep the connection open.
   */
  close(): void {
    this.#db.exec('PRAGMA journal_mode = DELETE; PRAGMA locking_mode = NORMAL; BEGIN')
    this.#db.prepare('SELECT count(*) FROM damaged').get()
    this.#db.exec('COMMIT')
    this.#db.close()
  }

  // ---- copies ----

  get #dated(): string[] {
    return readdirSync(this.#copies)
      .filter(name => name.endsWith('.sqlite'))
      .sort()
  }
  get #newest(): string | undefined {
    return this.#dated.at(-1)
  }
  get #advice(): string {
    return this.#newest
      ? `The newest copy is ${join(this.#copies, this.#newest)}: put it in the place of ${this.#file} and start again. To begin a new world choose another folder with DATA=FOLDER.`
      : `There is no copy. To begin a new world choose another folder with DATA=FOLDER.`
  }

  copy(): void {
    const day = new Date()
    const name = [day.getFullYear(), day.getMonth() + 1, day.getDate()].map(n => String(n).padStart(2, '0'))
    const file = join(this.#copies, `${name.join('-')}.sqlite`)
    if (existsSync(file)) return
    const draft = `${file}.new`
    rmSync(draft, { force: true })
    this.#db.prepare('VACUUM INTO ?').run(draft)
    renameSync(draft, file)
    for (const old of this.#dated.slice(0, -COPIES)) rmSync(join(this.#copies, old))
  }

  // ---- the one file of former versions ----

  former(): { [key: string]: unknown } {
    if (!existsSync(this.#old)) return {}
    try {
      const { format: _, ...kept } = JSON.parse(readFileSync(this.#old, 'utf8'))
      return kept
    } catch {
      throw new Trouble(`${this.#old} can't be read. Put it elsewhere to begin a new world.`)
    }
  }
  formerIsIn(): void {
    if (existsSync(this.#old)) renameSync(this.#old, `${this.#old}.old`)
  }
}
