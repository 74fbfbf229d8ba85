import { expect, test } from 'vitest'
import { DUE, dayRewards, lowestShown, TAKEN } from './sky'

test.each([
  [1, 1],
  [3, 1],
  [4, 2],
  [50, 48],
  [97, 95],
  [98, 96],
  [100, 96],
])('around layer %i the window shows five layers from %i on', (layer, lowest) => {
  expect(lowestShown(layer, 100)).toBe(lowest)
})

const rows = ['1-10', '11-20', '21'].map(index => ({ index, reward: [] }))
const [LATER, HIGHER] = ['暂未到达', '已达更高']
// the cleared layers, the state of today’s reward, the ranges in their order, and what hinders the player from claiming
// each
test.each([
  ['nothing cleared', undefined, undefined, ['1-10', '11-20', '21'], [LATER, LATER, LATER]],
  ['in the second range', 12, DUE, ['11-20', '1-10', '21'], [undefined, HIGHER, LATER]],
  ['at a single layer', 21, TAKEN, ['21', '1-10', '11-20'], [undefined, HIGHER, HIGHER]],
  ['above the table', 30, DUE, ['1-10', '11-20', '21'], [HIGHER, HIGHER, undefined]],
])('the order and the texts of the daily rewards with %s', (_, layers, status, order, hindrance) => {
  const list = dayRewards(rows, layers, status)
  expect(list.map(({ row }) => row.index)).toEqual(order)
  expect(list.map(reward => reward.hindrance)).toEqual(hindrance)
})
