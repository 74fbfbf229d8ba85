import { afterEach, expect, test } from 'vitest'
import type { Item } from '../../items/things/stock'
import { casting } from './casting'

const piece = (realId: string) => ({ realId }) as Item
/** What piece 7 was cast to. */
const result = { id: 'XX21', list: [], place: 0, piece: '7', time: 5 }
afterEach(casting.forget)

test('offers a result only for the piece that it was cast from', () => {
  casting.take(result)
  expect(casting.of(piece('8'))).toBeNull()
  expect(casting.of(piece('7'))).toBe(result)
  // an empty message means that no result is left
  casting.take({ id: '', list: [], place: 0, piece: '', time: 0 })
  expect(casting.of(piece('7'))).toBeNull()
})

test('ignores a discarded result that the server sends again, but not a newer one', () => {
  casting.take(result)
  casting.forget()
  casting.take(result)
  expect(casting.waiting).toBeNull()
  const newer = { ...result, time: result.time + 1 }
  casting.take(newer)
  expect(casting.waiting).toBe(newer)
})
