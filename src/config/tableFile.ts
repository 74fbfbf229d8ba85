// Design tables on their way to the client: a line for each, with its name and its rows, and their number in the last
// line. A table is only read when somebody asks for it, which most aren't before the player is in the world.
import { type Columns, toColumns, toRows } from './columns'

/** The rows of a table under their keys, in stored order. */
export type Entries<R = object> = Iterable<readonly [key: string, row: R]>

interface Packed {
  keys: string[]
  columns: Columns
}

/** JSON has neither line breaks nor tabs of its own. */
export function packTables(tables: Iterable<readonly [name: string, entries: Entries]>): string {
  const lines = [...tables].map(([name, entries]) => {
    const rows = [...entries]
    const packed: Packed = { keys: rows.map(([key]) => key), columns: toColumns(rows.map(([, row]) => row)) }
    return `${name}\t${JSON.stringify(packed)}`
  })
  return [...lines, lines.length].join('\n')
}

/** The tables of a file by their names, as yet unread. A file that came damaged or cut is an error. */
export function splitTables(file: string): [name: string, packed: string][] {
  const lines = file.split('\n')
  const count = lines.pop()
  if (count !== String(lines.length)) throw new Error('the design tables are not whole')
  return lines.map(line => {
    const [, name, packed] = /^(\w+)\t(\{.*\})$/.exec(line) ?? []
    if (!name || !packed) throw new Error(`a design table can't be read: ${line.slice(0, 40)}`)
    return [name, packed]
  })
}

export function readTable(packed: string): [key: string, row: object][] {
  const { keys, columns }: Packed = JSON.parse(packed)
  const rows = toRows(columns, keys.length)
  return keys.map((key, i) => [key, rows[i] ?? {}])
}
