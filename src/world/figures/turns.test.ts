import { expect, onTestFinished, test, vi } from 'vitest'
import { faults } from '../../engine/faults'
import { turns } from './turns'

// so many that the stack would overflow if the end of each began the next
test('loaded pictures are taken in one loop, the most urgent first', () => {
  turns.hold()
  const order: number[] = []
  for (let i = 0; i < 20_000; i++)
    turns.take(
      () => 20_000 - i,
      done => {
        order.push(i)
        done()
        return () => {}
      },
    )
  turns.go()
  expect(order).toEqual(Array.from({ length: 20_000 }, (_, i) => 19_999 - i))
})

test('three pictures load at a time, and one that is cancelled makes room for the next', () => {
  const begun: string[] = []
  const take = (name: string, begin = () => {}) => {
    const end = turns.take(
      () => 0,
      () => {
        begun.push(name)
        begin()
        return () => {}
      },
    )
    onTestFinished(end)
    return end
  }
  const ends = ['a', 'b', 'c', 'd', 'e'].map(name => take(name))
  expect(begun).toEqual(['a', 'b', 'c'])
  ends[3]?.()
  ends[1]?.()
  expect(begun).toEqual(['a', 'b', 'c', 'e'])
})

test('a load that fails at its begin makes room for the next', () => {
  const report = vi.spyOn(faults, 'report').mockReturnValue()
  const begun: number[] = []
  for (let i = 0; i < 5; i++)
    turns.take(
      () => 0,
      () => {
        begun.push(i)
        throw new Error('no picture')
      },
    )
  expect(begun).toEqual([0, 1, 2, 3, 4])
  expect(report).toHaveBeenCalledTimes(5)
})
