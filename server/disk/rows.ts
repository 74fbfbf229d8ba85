// How what is kept lies in the rows of the store. An entry of a table has a row for its plain values, which change all
// the time, and one for each of its longer parts: who takes a step does not write his whole bag anew.
//
//     roles        s1r000001   {"name":"云中客","lv":3,"x":20,"y":31}
//     roles.items  s1r000001   [{"id":"290001","count":30}]
//     lastRole                 1
import type { ReadRow, Row } from './StoreFile'

type Values = Record<string, unknown>
type Written = ReadonlyMap<string, ReadonlyMap<string, unknown>>

const isObject = (value: unknown): value is Values => typeof value === 'object' && value !== null
const isTable = (value: unknown): value is Values => isObject(value) && !Array.isArray(value)

/** The rows that are not written yet as they are now; those without a text are to go. */
export function changed(kept: object, written: Written): Row[] {
  const rows: Row[] = []
  const found = new Map<string, number>()
  const look = (table: string, id: string, value: unknown) => {
    const before = written.get(table)?.get(id)
    if (before !== undefined) found.set(table, (found.get(table) ?? 0) + 1)
    if (isSame(value, before)) return
    const text = JSON.stringify(value)
    rows.push({ table, id, text })
  }
  each(kept, look)
  for (const [table, entries] of written)
    if (entries.size !== (found.get(table) ?? 0)) rows.push(...gone(kept, table, entries.keys()))
  return rows
}

function each(kept: object, look: (table: string, id: string, value: unknown) => void): void {
  for (const [table, value] of Object.entries(kept))
    if (value === undefined) continue
    else if (!isTable(value)) look(table, '', value)
    else
      for (const id in value) {
        const entry = value[id]
        if (entry === undefined) continue
        if (!isTable(entry)) {
          look(table, id, entry)
          continue
        }
        const plain: Values = {}
        for (const part in entry)
          if (isObject(entry[part])) look(`${table}.${part}`, id, entry[part])
          else plain[part] = entry[part]
        look(table, id, plain)
      }
}

function* gone(kept: object, name: string, ids: Iterable<string>): Iterable<Row> {
  const [table = '', part] = split(name)
  const value = (kept as Values)[table]
  for (const id of ids) {
    const entry = isTable(value) ? value[id] : id ? undefined : value
    const isThere = part === undefined ? entry !== undefined : isTable(entry) && isObject(entry[part])
    if (!isThere) yield { table: name, id, text: undefined }
  }
}

/** The names of fields have no dot. */
export function split(table: string): [table: string, part?: string] {
  const dot = table.indexOf('.')
  return dot < 0 ? [table] : [table.slice(0, dot), table.slice(dot + 1)]
}

/** What the rows were made from. */
export function entriesOf(rows: readonly ReadRow[]): object {
  const kept: Values = {}
  const parts: ReadRow[] = []
  for (const row of rows)
    if (row.table.includes('.')) parts.push(row)
    else if (!row.id) kept[row.table] = JSON.parse(row.text)
    else ((kept[row.table] ??= Object.create(null)) as Values)[row.id] = JSON.parse(row.text)
  for (const { table: name, id, text } of parts) {
    const [table, part = ''] = split(name)
    const entry = (kept[table] as Values | undefined)?.[id]
    if (isTable(entry)) entry[part] = JSON.parse(text)
  }
  return kept
}

/**
 * Whether a value is still as it was read from its text, which leaves out what is undefined. All that is kept goes
 * through here twice a second, so it is written for speed.
 */
function isSame(value: unknown, before: unknown): boolean {
  if (value === before) return true
  if (!isObject(value) || !isObject(before)) return false
  if (Array.isArray(value)) {
    if (!Array.isArray(before) || value.length !== before.length) return false
    for (let i = 0; i < value.length; i++) if (!isSame(value[i], before[i])) return false
    return true
  }
  let count = 0
  for (const key in value) {
    const part = value[key]
    if (part === undefined) continue
    if (part !== before[key] && !isSame(part, before[key])) return false
    count++
  }
  for (const _ in before) count--
  return count === 0
}
