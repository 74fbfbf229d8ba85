// How saved data is divided into rows. Each entry has a row for its plain values, which change all the time, and one
// for each list or object in it. So a step of a player doesn't write his whole bag again.
//
//     roles        s1r000001   {"name":"云中客","lv":3,"x":20,"y":31}
//     roles.items  s1r000001   [{"id":"290001","count":30}]
//     lastRole                 1
import type { FullRow } from './StoreFile'

type Values = Record<string, unknown>

export const isObject = (value: unknown): value is Values => typeof value === 'object' && value !== null
/** Whether a value is an object, but no list. */
export const isTable = (value: unknown): value is Values => isObject(value) && !Array.isArray(value)

/** The rows of an entry: its lists and objects by their names, and the plain values without a name. */
export function partsOf(entry: unknown): [part: string | undefined, value: unknown][] {
  if (entry === undefined) return []
  if (!isTable(entry)) return [[undefined, entry]]
  const plain: Values = {}
  const parts: [string | undefined, unknown][] = [[undefined, plain]]
  for (const part in entry)
    if (isObject(entry[part])) parts.push([part, entry[part]])
    else plain[part] = entry[part]
  return parts
}

/** The table name of a row, "table.part". Names of fields contain no dot. */
export const nameOf = (table: string, part?: string): string =>
  part === undefined ? table : `${table}.${part}`
/** The table and the part in such a name. */
export function splitName(table: string): [table: string, part?: string] {
  const dot = table.indexOf('.')
  return dot < 0 ? [table] : [table.slice(0, dot), table.slice(dot + 1)]
}

/** Builds the data from its rows. */
export function entriesOf(rows: readonly FullRow[]): object {
  const kept: Values = {}
  const parts: FullRow[] = []
  for (const row of rows)
    if (row.table.includes('.')) parts.push(row)
    else if (!row.id) kept[row.table] = row.value
    else ((kept[row.table] ??= Object.create(null)) as Values)[row.id] = row.value
  for (const { table: name, id, value } of parts) {
    const [table, part = ''] = splitName(name)
    const entry = (kept[table] as Values | undefined)?.[id]
    if (isTable(entry)) entry[part] = value
  }
  return kept
}
