import { expect, test } from 'vitest'
import { entriesOf } from './rows'
import { SavedValues } from './SavedValues'

/** Saves two states one after the other. Returns the data in the file, and the number of rows of the second save. */
function writeBoth(before: object, after: object) {
  const file = new Map<string, string>()
  const saved = new SavedValues()
  const save = (kept: object) => {
    const rows = saved.changed(kept)
    for (const { table, id, text } of rows)
      if (text === undefined) file.delete(`${table} ${id}`)
      else file.set(`${table} ${id}`, text)
    saved.note(rows)
    return rows.length
  }
  save(before)
  const count = save(after)
  // then there is nothing left to save
  expect(saved.changed(after)).toEqual([])
  const rows = [...file].map(([name, text]) => {
    const [table = '', id = ''] = name.split(' ')
    return { table, id, text, value: JSON.parse(text) }
  })
  return { read: entriesOf(rows), count }
}

// an entry has one row for its plain values, and one for each list or object in it
test.each<[change: string, before: unknown, after: unknown, rowsWritten: number]>([
  ['no change', { lv: 1, bag: [{ n: 1 }], left: undefined }, { lv: 1, bag: [{ n: 1 }] }, 0],
  ['a number becomes a list', { bag: [0, 1] }, { bag: [[], 1] }, 1],
  ['a list becomes an object', { bag: [[]] }, { bag: [{}] }, 1],
  ['a key changes', { bag: { a: 1 } }, { bag: { b: 1 } }, 1],
  ['a key becomes a value', { bag: { a: { b: 1 } } }, { bag: { a: 'b' } }, 1],
  ['the last key is deleted', { bag: [{ a: 1, b: 2 }] }, { bag: [{ a: 1 }] }, 1],
  ['a value deep inside changes', { bag: [{ of: { by: ['ann'] } }] }, { bag: [{ of: { by: ['bob'] } }] }, 1],
  [
    'an object with numeric keys stays the same',
    { skills: { 101: { lv: 1 } } },
    { skills: { 101: { lv: 1 } } },
    0,
  ],
  ['an entry of such an object changes', { skills: { 101: { lv: 1 } } }, { skills: { 101: { lv: 2 } } }, 1],
  ['such an object gets its first entry', { skills: {} }, { skills: { 101: { lv: 1 } } }, 1],
  ['such an object loses an entry', { skills: { 101: 1, 102: 2 } }, { skills: { 101: 1 } }, 1],
  ['numeric keys become names', { skills: { 101: 1 } }, { skills: { lv: 1 } }, 1],
  ['a list becomes a number', { lv: 1, bag: [1] }, { lv: 1, bag: 1 }, 2],
  ['a list is deleted', { lv: 1, bag: [1] }, { lv: 1 }, 1],
  ['an entry becomes a list', { lv: 1, bag: [1] }, [1], 2],
  ['an entry is deleted', { lv: 1, bag: [1] }, undefined, 2],
])('a save writes only changed rows: %s', (_, before, after, rowsWritten) => {
  const worldWith = (ann: unknown) => ({ last: 1, roles: { ann, bob: {} } })
  const { read, count } = writeBoth(worldWith(before), worldWith(after))
  expect(read).toEqual(worldWith(after))
  expect(count).toBe(rowsWritten)
})
