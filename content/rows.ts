// How the design tables are written: each table has a file in `content/tables/`, whose rows keep their order.
//
//   export default rows('MapCfg', [{ id: 'm1011', name: '青石城', ... }, ...])
//
// A feature adds its rows to a shared table in a file of its own, for example `ItemCfg.gems.ts`. They come after the
// rows of `ItemCfg.ts`.
import type { TableName } from '../src/config/DataConst'
import type { Param, Row } from '../src/config/tables'
import { fillTier } from '../src/items/things/suited'

type Column<T extends TableName> = Extract<keyof Row<T>, string>
type Id = string | number

/** The target of columns that name windows and pages. */
export const WINDOWS = 'the client'
/** A table, or the client with its windows. */
export type Place = TableName | typeof WINDOWS
/** The table in which the ids of a column are keys. If there are several, each id is in one of them. */
type Target = Place | readonly Place[]

interface Options<T extends TableName> {
  /**
   * The columns whose values, joined by "_", make up a row's key, or a function that returns the key. By default `id`.
   */
  key?: readonly Column<T>[] | ((row: Row<T>, index: number) => Id)
  /**
   * The columns that name rows of other tables, or windows. The build fails if such a row or window doesn't exist. A
   * cell holds an id, a list of ids or a list of [id, count]; an empty text and 0 name nothing. Cells of another form,
   * such as a single [id, count], need the function `ids`, which returns their ids.
   */
  references?: {
    [C in Column<T>]?: Target | { to: Target; ids: (cell: NonNullable<Row<T>[C]>) => Iterable<Id> }
  }
  /**
   * Numbered rows with attributes are taken for levels: the build fails if one gives no more than the one before. Set
   * `false` if the rows aren't levels, and 1 if row 0 only shows what the first level will give.
   */
  levels?: false | 1
}

export interface Source<T extends TableName = TableName> {
  readonly name: T
  readonly entries: readonly (readonly [key: string, row: Row<T>])[]
  readonly links: readonly Link[]
  /** The first level that counts, if rows are levels. */
  readonly levels: false | number
}

/** An id in a row, and the tables of which one must have it as a key. */
export interface Link {
  /** The table, the row and the column with the id, for messages. */
  readonly from: string
  readonly id: string
  readonly to: readonly Place[]
}

/** Makes a table of rows with the column `id` as their key. */
export function rows<T extends TableName>(name: T, list: readonly Row<T>[]): Source<T>
/** Makes a table of rows. The options say what their key is, and which columns name rows of other tables. */
export function rows<T extends TableName>(name: T, options: Options<T>, list: readonly Row<T>[]): Source<T>
export function rows<T extends TableName>(
  name: T,
  options: Options<T> | readonly Row<T>[],
  list?: readonly Row<T>[],
): Source<T> {
  const { key = ['id'], references = {}, levels = 0 } = list ? (options as Options<T>) : {}
  const keyOf = (row: Row<T>, index: number): string =>
    String(typeof key === 'function' ? key(row, index) : key.map(column => cell(row, column)).join('_'))
  const entries = (list ?? (options as readonly Row<T>[])).map((row, i) => [keyOf(row, i), row] as const)
  const links = Object.entries(references).flatMap(([column, reference]) =>
    entries.flatMap(([rowKey, row]) =>
      linksOf(`${name} ${rowKey}: ${column}`, cell(row, column), reference as Reference),
    ),
  )
  return { name, entries, links, levels }
}

/** Makes a table of named parameters. */
export function params<T extends TableName>(
  name: Param extends Row<T> ? T : never,
  values: Record<string, string | number>,
): Source<T> {
  return rows(name as T, Object.entries(values).map(([id, value]) => ({ id, value })) as Row<T>[])
}

/** An entry of `references`, for a cell of any type. */
type Reference = Target | { to: Target; ids: (cell: unknown) => Iterable<Id> }

const cell = (row: object, column: string): unknown => (row as Record<string, unknown>)[column]

function linksOf(from: string, value: unknown, reference: Reference): Link[] {
  if (value === undefined || value === null) return []
  const hasOwnForm = typeof reference === 'object' && 'ids' in reference
  const to = [hasOwnForm ? reference.to : reference].flat() as Place[]
  const ids = hasOwnForm ? reference.ids(value) : idsIn(value)
  return (
    [...ids]
      .filter(id => id !== '' && id !== 0)
      // an id with "**" stands for the items of all tiers: that of the first tier is looked up
      .map(id => ({ from, id: fillTier(String(id), 1), to }))
  )
}

function idsIn(value: unknown): Id[] {
  if (!Array.isArray(value)) return [value as Id]
  return value.map(entry => (Array.isArray(entry) ? entry[0] : entry) as Id)
}
