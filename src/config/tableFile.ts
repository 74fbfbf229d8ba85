// The format in which design tables are sent to the client. Each line has a table's name and its rows; the last line is
// the number of tables. A table is parsed only when it is used, because most aren't needed before the player enters the
// world.
import { type Columns, toColumns, toRows } from './columns'

/** The rows of a table by their keys, in stored order. */
export type Entries<R = object> = Iterable<readonly [key: string, row: R]>

interface Packed {
  keys: string[]
  columns: Columns
}

/** Packs tables. JSON has no line breaks or tabs of its own, so these can separate lines and names. */
export function packTables(tables: Iterable<readonly [name: string, entries: Entries]>): string {
  const lines = [...tables].map(([name, entries]) => {
    const rows = [...entries]
    const packed: Packed = { keys: rows.map(([key]) => key), columns: toColumns(rows.map(([, row]) => row)) }
    return `${name}\t${JSON.stringify(packed)}`
  })
  return [...lines, lines.length].join('\n')
}

/** Splits a file into its tables without parsing them. Throws if the file is damaged or incomplete. */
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
