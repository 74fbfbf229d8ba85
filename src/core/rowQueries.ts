// How features ask the design tables for rows.
import type { TableName } from '../config/DataConst'
import { DataManager } from '../config/DataManager'
import type { Row } from '../config/tables'

export type Id = string | number
type Column<T extends TableName> = Extract<keyof Row<T>, string>
type Match<T extends TableName> = { [C in Column<T>]?: Id }

/** In the order of the table. */
export const rows = <T extends TableName>(table: T): readonly Row<T>[] => DataManager.getDatas(table) ?? []
const cell = (row: object, column: string): unknown => (row as Record<string, unknown>)[column]

/** A number and its decimal text are the same value. */
function matcher<T extends TableName>(match: Match<T>): (row: Row<T>) => boolean {
  const wanted = Object.entries(match).map(([column, value]) => [column, String(value)] as const)
  return row => wanted.every(([column, value]) => String(cell(row, column)) === value)
}
/** The rows whose columns have those values. */
export const all = <T extends TableName>(table: T, match: Match<T>): Row<T>[] =>
  rows(table).filter(matcher(match))
export const first = <T extends TableName>(table: T, match: Match<T>): Row<T> | undefined =>
  rows(table).find(matcher(match))

/** The row's list holds that very value: a number doesn't match its text. */
export const holds = (row: object, column: string, value: unknown): boolean => {
  const list = cell(row, column)
  return Array.isArray(list) && list.includes(value)
}
/** The suit to which the item belongs. */
export const withItem = <T extends TableName>(table: T, itemId: Id): Row<T> | undefined =>
  rows(table).find(row => holds(row, 'equips', itemId))

/** Rows by what they have in common, in the order in which it appears. */
export function grouped<R, K>(list: readonly R[], common: (row: R) => K): Map<K, R[]> {
  const groups = new Map<K, R[]>()
  for (const row of list) {
    const group = groups.get(common(row))
    if (group) group.push(row)
    else groups.set(common(row), [row])
  }
  return groups
}

export const byId = (a: { id?: unknown }, b: { id?: unknown }): number => Number(a.id) - Number(b.id)
