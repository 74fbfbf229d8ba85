import { loaderManager } from '../needs/loaderManager'
import { type Columns, toRows } from './columns'
import { DataConst, type TableName } from './DataConst'
import type { Row } from './tables'

/** The rows of a table under their keys, in stored order. */
export type Entries<T extends TableName> = Iterable<readonly [key: string, row: Row<T>]>

interface Table {
  readonly rows: readonly unknown[]
  readonly byKey: ReadonlyMap<string, unknown>
}

const nameTables: readonly TableName[] = ['UserName1Data', 'UserName2Data']
const gameTables = Object.values(DataConst).filter(name => !nameTables.includes(name))

/**
 * The design tables. Rows are shared: every reader gets the same row, and what one writes into it the next one
 * sees. Whoever wants to sort or extend a list copies it first.
 */
export class DataManager {
  static readonly #tables = new Map<TableName, Table>()

  /** A key may be given as a number; it finds the row whose key is its decimal text. */
  static getData<T extends TableName>(table: T, key: string | number): Row<T> | undefined {
    return DataManager.#tables.get(table)?.byKey.get(String(key)) as Row<T> | undefined
  }

  /** All rows in stored order; nothing while the table isn't loaded. */
  static getDatas<T extends TableName>(table: T): readonly Row<T>[] | undefined {
    return DataManager.#tables.get(table)?.rows as readonly Row<T>[] | undefined
  }

  /** All rows by key, in stored order. */
  static getDataMap<T extends TableName>(table: T): ReadonlyMap<string, Row<T>> {
    return (DataManager.#tables.get(table)?.byKey ?? new Map()) as ReadonlyMap<string, Row<T>>
  }

  /** A global parameter as a number; NaN when there is none, so that callers can tell it from 0. */
  static getGlobalInt(name: string): number {
    const text = DataManager.getGlobalPars(name)
    return text === '' ? Number.NaN : Number(text)
  }

  /** A global parameter as text; empty when there is none. */
  static getGlobalPars(name: string): string {
    return String(DataManager.getData('ConstCfg', name)?.value ?? '')
  }

  /** Loads the tables of the rooms that come after the player is in the world. */
  static loadLater(done: () => void): void {
    loaderManager.loadData('config/latertables', bytes => read(bytes), done)
  }

  /** Loads the tables without which nobody can play. */
  static loadConfig(done: () => void): void {
    load('config/tables', gameTables, () => {
      loaderManager.tablesLoaded()
      done()
    })
  }

  /** Loads the tables from which role names are drawn; they are needed before all others. */
  static loadNameZip(done: () => void): void {
    load('config/names', nameTables, done)
  }

  /** Puts a table in place: for the loading above, and for tests. */
  static setTable<T extends TableName>(table: T, entries: Entries<T>): void {
    const list = [...entries]
    DataManager.#tables.set(table, { rows: list.map(([, row]) => row), byKey: new Map(list) })
  }
}

/** Tables as they come from the server, by their names; those without rows are left out. */
export type PackedTables = Partial<Record<TableName, { keys: string[]; columns: Columns }>>

/** Nothing changes unless all of them can be read. */
function read(bytes: Uint8Array, empty: readonly TableName[] = []): void {
  const packed: PackedTables = JSON.parse(new TextDecoder().decode(bytes))
  const tables = Object.entries(packed).map(([name, { keys, columns }]) => {
    const rows = toRows(columns, keys.length)
    return [name as TableName, keys.map((key, i) => [key, rows[i]])] as [TableName, Entries<TableName>]
  })
  for (const name of empty) DataManager.setTable(name, [])
  for (const [name, entries] of tables) DataManager.setTable(name, entries)
}

function load(path: string, tables: readonly TableName[], done: () => void): void {
  if (tables.every(name => DataManager.getDatas(name))) queueMicrotask(done)
  else loaderManager.loadData(path, bytes => read(bytes, tables), done)
}
