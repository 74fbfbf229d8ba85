// Converts rows to columns for the transfer to the client. Names then appear only once, and similar values are next to
// each other, so the compressed file is a third of the size.

/** The values of all rows by column. Null stands for a row without a value; trailing rows without one are left out. */
export type Columns = Readonly<Record<string, readonly unknown[]>>

export function toColumns(rows: readonly object[]): Columns {
  const columns: Record<string, unknown[]> = {}
  for (const [i, row] of rows.entries())
    for (const [name, value] of Object.entries(row)) {
      if (value === undefined) continue
      if (value === null) throw new Error(`a row has null as its ${name}`)
      const column = (columns[name] ??= [])
      while (column.length < i) column.push(null)
      column.push(value)
    }
  return columns
}

export function toRows(columns: Columns, count: number): object[] {
  const rows = Array.from({ length: count }, (): Record<string, unknown> => ({}))
  for (const [name, column] of Object.entries(columns))
    for (const [i, value] of column.entries()) {
      const row = rows[i]
      if (row && value !== null) row[name] = value
    }
  return rows
}
