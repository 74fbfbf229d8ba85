import { expect, test } from 'vitest'
import { arrival } from './arrival'

test('what may wait begins when the player has arrived, unless it was given up by then', () => {
  const log: string[] = []
  const wait = (name: string, begin = () => {}) =>
    arrival.after(() => {
      log.push(name)
      begin()
      return () => log.push(`${name} ends`)
    })
  arrival.begin()
  wait('gone')()
  // as a sheet that is there at once, and makes another one needless
  const first = wait('first', () => second())
  const second = wait('second')
  expect(log).toEqual([])
  arrival.end()
  wait('late')
  first()
  expect(log).toEqual(['first', 'late', 'first ends'])
})
