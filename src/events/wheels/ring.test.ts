import { expect, test } from 'vitest'
import { multiples, slotOf, waitOf } from './ring'

test('a multiple that stands twice is reached by either way, and the last steps are slow', () => {
  expect([slotOf(2, 0.4), slotOf(2, 0.5), slotOf(8, 0), slotOf(8, 0.9), slotOf(5, 0)]).toEqual([
    1,
    7,
    11,
    11,
    undefined,
  ])
  // once round and on to the place
  const waits = (target: number) =>
    Array.from({ length: multiples.length + 1 + target }, (_, i) => waitOf(i + 1, target))
  for (const target of [0, 5, 11]) {
    expect(waits(target).filter(wait => wait === 0.4)).toHaveLength(4)
    expect(waits(target).slice(-5)).toEqual([0.2, 0.4, 0.4, 0.4, 0.4])
  }
})
