import { expect, test } from 'vitest'
import { multiples, secondsBeforeStep, slotFor } from './ring'

test('the light stops at one of the places of a factor, and nowhere for a factor that isn’t on the ring', () => {
  const [first, second] = [multiples.indexOf(2), multiples.lastIndexOf(2)]
  expect(slotFor(2, 0.4)).toBe(first)
  expect(slotFor(2, 0.5)).toBe(second)
  // the factor 8 is there once
  expect(slotFor(8, 0)).toBe(11)
  expect(slotFor(8, 0.9)).toBe(11)
  expect(slotFor(5, 0)).toBeUndefined()
})

test('the last steps of the light are slow, wherever it stops', () => {
  // a full round, the way to the target, and the step that ends the draw
  const waits = (target: number) =>
    Array.from({ length: multiples.length + 1 + target }, (_, i) => secondsBeforeStep(i + 1, target))
  for (const target of [0, 5, 11]) {
    expect(waits(target).filter(wait => wait === 0.4)).toHaveLength(4)
    expect(waits(target).slice(-5)).toEqual([0.2, 0.4, 0.4, 0.4, 0.4])
  }
})
