import { expect, test } from 'vitest'
import { standingOf } from './halfSetLevel'

/** The levels of `count` equal pieces. */
const many = (count: number, level: number) => Array<number>(count).fill(level)

// the levels of the worn pieces, the highest level of a set, and the reached and the next level
test.each([
  ['no piece', [], 5, { now: 0, next: 1 }],
  ['less than half', many(4, 3), 5, { now: 0, next: 1, nextEntry: { level: 1, count: 4 } }],
  [
    'half a set counts as the first level, whatever the level of its pieces',
    many(7, 3),
    5,
    { now: 1, next: 2, nowEntry: { level: 3, count: 7 }, nextEntry: { level: 2, count: 7 } },
  ],
  [
    'better pieces also count for lower levels',
    [...many(6, 6), ...many(4, 2)],
    8,
    { now: 2, next: 3, nowEntry: { level: 2, count: 10 }, nextEntry: { level: 3, count: 6 } },
  ],
  [
    'there is no next level after the highest',
    many(10, 4),
    4,
    { now: 4, next: 0, nowEntry: { level: 4, count: 10 } },
  ],
] as const)('%s', (_what, levels, highest, standing) => {
  expect(standingOf(levels, { half: 5, all: 10 }, level => level <= highest)).toEqual(standing)
})
