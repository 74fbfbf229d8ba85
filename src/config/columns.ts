// Rows on their way to the client. They travel column by column: names stand there once, like beside like, and the line
// carries a third.

/** What the rows have under each name, one after the other; null where a row has nothing, and nothing after the last. */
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
