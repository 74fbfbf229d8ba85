import { expect, test } from 'vitest'
import { entriesOf } from './rows'
import { Written } from './Written'

/** What stands in the file after both were written, and how many rows the second took. */
function writeBoth(before: object, after: object) {
  const file = new Map<string, string>()
  const written = new Written()
  const write = (kept: object) => {
    const rows = written.changed(kept)
    for (const { table, id, text } of rows)
      if (text === undefined) file.delete(`${table} ${id}`)
      else file.set(`${table} ${id}`, text)
    written.note(rows)
    return rows.length
  }
  write(before)
  const count = write(after)
  expect(written.changed(after)).toEqual([])
  const rows = [...file].map(([name, text]) => {
    const [table = '', id = ''] = name.split(' ')
    return { table, id, text, value: JSON.parse(text) }
  })
  return { read: entriesOf(rows), count }
}

test.each<[string, unknown, unknown, count: number]>([
  ['nothing', { lv: 1, bag: [{ n: 1 }], left: undefined }, { lv: 1, bag: [{ n: 1 }] }, 0],
  ['a number becomes a list', { bag: [0, 1] }, { bag: [[], 1] }, 1],
  ['a list becomes an object', { bag: [[]] }, { bag: [{}] }, 1],
  ['a name alone changes', { bag: { a: 1 } }, { bag: { b: 1 } }, 1],
  ['a name is taken for a value', { bag: { a: { b: 1 } } }, { bag: { a: 'b' } }, 1],
  ['the last one goes', { bag: [{ a: 1, b: 2 }] }, { bag: [{ a: 1 }] }, 1],
  [
    'something deep inside changes',
    { bag: [{ of: { by: ['ann'] } }] },
    { bag: [{ of: { by: ['bob'] } }] },
    1,
  ],
  ['a table by numbers is as it was', { skills: { 101: { lv: 1 } } }, { skills: { 101: { lv: 1 } } }, 0],
  ['one of its entries changes', { skills: { 101: { lv: 1 } } }, { skills: { 101: { lv: 2 } } }, 1],
  ['it gets its first entry', { skills: {} }, { skills: { 101: { lv: 1 } } }, 1],
  ['it loses its last one', { skills: { 101: 1, 102: 2 } }, { skills: { 101: 1 } }, 1],
  ['it gets names', { skills: { 101: 1 } }, { skills: { lv: 1 } }, 1],
  ['a part becomes plain', { lv: 1, bag: [1] }, { lv: 1, bag: 1 }, 2],
  ['a part goes', { lv: 1, bag: [1] }, { lv: 1 }, 1],
  ['an entry becomes a list', { lv: 1, bag: [1] }, [1], 2],
  ['an entry goes', { lv: 1, bag: [1] }, undefined, 2],
])('%s', (_, before, after, count) => {
  const both = writeBoth(
    { last: 1, roles: { ann: before, bob: {} } },
    { last: 1, roles: { ann: after, bob: {} } },
  )
  expect(both).toEqual({ count, read: { last: 1, roles: { ann: after, bob: {} } } })
})
