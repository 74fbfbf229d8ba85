import { expect, test } from 'vitest'
import { toColumns, toRows } from './columns'

test('restores rows with missing and empty values', () => {
  const rows = [{ id: 1, list: [] }, {}, { id: 0, name: '', isOpen: false }, { list: [null, 2] }, {}]
  const sent = JSON.parse(JSON.stringify(toColumns(rows)))
  expect(toRows(sent, rows.length)).toEqual(rows)
  expect(() => toColumns([{ id: null }])).toThrow('a row has null as its id')
})
