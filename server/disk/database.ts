import { join } from 'node:path'
import Database from 'libsql'
import { Trouble, typed } from '../settings'

/** Grows when an older server could no longer read what a newer one writes. */
export const FORMAT = 1
/** Its name in the folder of the characters. SQLite writes others beside it, which begin with the same. */
export const STORE = 'world.sqlite'

/** Why this version can't use a store; nothing if it can. */
export function problemOf(db: Database.Database): string | undefined {
  const { user_version: version } = db.prepare('PRAGMA user_version').get() as { user_version: number }
  if (version > FORMAT) return 'was written by a newer version of the game, which can go on with it'
  const [{ quick_check: state }] = db.prepare('PRAGMA quick_check(1)').all() as [{ quick_check: string }]
  return state === 'ok' ? undefined : `is damaged (${state})`
}

/**
 * Two servers on one folder would write over each other's characters. The system itself gives the lock back, whatever
 * ends its server.
 */
export function lock(folder: string): Database.Database {
  const db = new Database(join(folder, 'lock'))
  try {
    db.exec('BEGIN EXCLUSIVE')
    return db
  } catch (error) {
    db.close()
    const { code, message } = error as { code?: string; message: string }
    const why = code?.startsWith('SQLITE_BUSY')
      ? `Another server has the characters in ${folder}.`
      : `The folder ${folder} can't be used (${message}).`
    throw new Trouble(`${why} Choose another one: ${typed('DATA', 'FOLDER')}`)
  }
}

/** Rolls back by a statement of its own, since statements that nobody has collected yet keep a closed file open. */
export function unlock(db: Database.Database): void {
  if (db.inTransaction) db.exec('ROLLBACK')
  db.close()
}
