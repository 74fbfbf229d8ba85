// Queries for rows of the design tables.
import type { TableName } from '../config/DataConst'
import { DataManager } from '../config/DataManager'
import type { Row } from '../config/tables'

export type Id = string | number
type Column<T extends TableName> = Extract<keyof Row<T>, string>
type Match<T extends TableName> = { [C in Column<T>]?: Id }

/** All rows, in the order of the table. */
export const rows = <T extends TableName>(table: T): readonly Row<T>[] => DataManager.getDatas(table) ?? []
const cell = (row: object, column: string): unknown => (row as Record<string, unknown>)[column]

/** Makes a filter for rows. A number and its decimal text count as equal. */
function matcher<T extends TableName>(match: Match<T>): (row: Row<T>) => boolean {
  const wanted = Object.entries(match).map(([column, value]) => [column, String(value)] as const)
  return row => wanted.every(([column, value]) => String(cell(row, column)) === value)
}
/** The rows whose columns have the given values. */
export const all = <T extends TableName>(table: T, match: Match<T>): Row<T>[] =>
  rows(table).filter(matcher(match))
/** The first row whose columns have the given values. */
export const first = <T extends TableName>(table: T, match: Match<T>): Row<T> | undefined =>
  rows(table).find(matcher(match))

/** Whether a row's list contains exactly this value. A number doesn't match its text. */
export const holds = (row: object, column: string, value: unknown): boolean => {
  const list = cell(row, column)
  return Array.isArray(list) && list.includes(value)
}
/** The row of the suit that includes the item. */
export const withItem = <T extends TableName>(table: T, itemId: Id): Row<T> | undefined =>
  rows(table).find(row => holds(row, 'equips', itemId))

/** Groups rows by a key, in the order in which the keys first appear. */
export function grouped<R, K>(list: readonly R[], keyOf: (row: R) => K): Map<K, R[]> {
  const groups = new Map<K, R[]>()
  for (const row of list) {
    const group = groups.get(keyOf(row))
    if (group) group.push(row)
    else groups.set(keyOf(row), [row])
  }
  return groups
}

/** Sorts rows by their id. */
export const byId = (a: { id?: unknown }, b: { id?: unknown }): number => Number(a.id) - Number(b.id)
