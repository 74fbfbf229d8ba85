import { loaderManager } from '../needs/loaderManager'
import { DataConst, type TableName } from './DataConst'
import { type Entries, readTable, splitTables } from './tableFile'
import type { Row } from './tables'

/** A table's rows, in stored order and by their key. */
interface Table {
  readonly rows: readonly unknown[]
  readonly byKey: ReadonlyMap<string, unknown>
}

const nameTables: readonly TableName[] = ['UserName1Data', 'UserName2Data']
const gameTables = Object.values(DataConst).filter(name => !nameTables.includes(name))

/**
 * Gives access to the design tables. Rows are shared by all readers, so changes to a row affect everybody. Copy a list
 * before sorting or extending it.
 */
export class DataManager {
  static readonly #tables = new Map<TableName, Table>()
  /** Loaded tables that weren't read yet, in packed form. */
  static readonly #packed = new Map<TableName, string>()

  static #table(name: TableName): Table | undefined {
    return DataManager.#tables.get(name) ?? DataManager.#unpack(name)
  }
  static #unpack(name: TableName): Table | undefined {
    const packed = DataManager.#packed.get(name)
    if (packed === undefined) return undefined
    DataManager.setTable(name, readTable(packed) as [string, Row<TableName>][])
    return DataManager.#tables.get(name)
  }

  /** Whether the table is loaded. */
  static has(name: TableName): boolean {
    return DataManager.#packed.has(name) || DataManager.#tables.has(name)
  }

  /** The row with a key. A number finds the row whose key is its decimal text. */
  static getData<T extends TableName>(table: T, key: string | number): Row<T> | undefined {
    return DataManager.#table(table)?.byKey.get(String(key)) as Row<T> | undefined
  }

  /** All rows, in stored order; undefined while the table isn't loaded. */
  static getDatas<T extends TableName>(table: T): readonly Row<T>[] | undefined {
    return DataManager.#table(table)?.rows as readonly Row<T>[] | undefined
  }

  /** All rows by key, in stored order. */
  static getDataMap<T extends TableName>(table: T): ReadonlyMap<string, Row<T>> {
    return (DataManager.#table(table)?.byKey ?? new Map()) as ReadonlyMap<string, Row<T>>
  }

  /** A global parameter as a number. NaN if there is none, to distinguish it from 0. */
  static getGlobalInt(name: string): number {
    const text = DataManager.getGlobalPars(name)
    return text === '' ? Number.NaN : Number(text)
  }

  /** A global parameter as text. Empty if there is none. */
  static getGlobalPars(name: string): string {
    return String(DataManager.getData('ConstCfg', name)?.value ?? '')
  }

  /** Loads the tables that are needed only after the player has entered the world. */
  static loadLater(done: () => void): void {
    loaderManager.loadData('config/latertables', bytes => DataManager.take(bytes), done)
  }

  /** Loads the tables that are needed to enter the world. */
  static loadConfig(done: () => void): void {
    load('config/tables', gameTables, () => {
      loaderManager.tablesLoaded()
      done()
    })
  }

  /** Loads the tables for random role names, which are needed before all others. */
  static loadNameZip(done: () => void): void {
    load('config/names', nameTables, done)
  }

  /**
   * Adds the tables of a file. If the file is damaged, it throws and adds nothing. `expected` tables that the file
   * lacks stay empty.
   */
  static take(file: Uint8Array, expected: readonly TableName[] = []): void {
    const tables = splitTables(new TextDecoder().decode(file)) as [TableName, string][]
    for (const name of expected) DataManager.setTable(name, [])
    for (const [name, packed] of tables) {
      DataManager.#tables.delete(name)
      DataManager.#packed.set(name, packed)
    }
  }

  /** Replaces a table. Used for loading, and by tests. */
  static setTable<T extends TableName>(table: T, entries: Entries<Row<T>>): void {
    const list = [...entries]
    DataManager.#packed.delete(table)
    DataManager.#tables.set(table, { rows: list.map(([, row]) => row), byKey: new Map(list) })
  }
}

function load(path: string, tables: readonly TableName[], done: () => void): void {
  if (tables.every(DataManager.has)) queueMicrotask(done)
  else loaderManager.loadData(path, bytes => DataManager.take(bytes, tables), done)
}
