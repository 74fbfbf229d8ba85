import { expect, test } from 'vitest'
import { Turns } from './Turns'

/** Takes turns whose work ends when the test says so. */
function makeQueue(limit: number) {
  const turns = new Turns(limit)
  const begun: string[] = []
  const running = new Map<string, (error?: Error) => void>()
  const take = (name: string, rank: () => number) => {
    const turn = { rank }
    const work = () => {
      begun.push(name)
      return new Promise<void>((done, fail) => running.set(name, error => (error ? fail(error) : done())))
    }
    turns.take(turn, work).catch(() => {})
    return { leave: () => turns.leave(turn), hurry: () => turns.hurry(turn) }
  }
  const end = async (name: string, error?: Error) => {
    running.get(name)?.(error)
    await new Promise(setImmediate)
  }
  return { begun, take, end }
}

test('the most urgent work comes first, by what is urgent at that time, and failed work makes room, too', async () => {
  const { begun, take, end } = makeQueue(2)
  let far = 300
  take('far', () => far)
  take('near', () => 100)
  take('nearer', () => 50)
  take('later', () => 200)
  const gone = take('gone', () => 0)
  const awaited = take('awaited', () => 400)
  expect(gone.leave()).toBe(true)
  await end('')
  expect(begun).toEqual(['nearer', 'near'])
  far = 0
  await end('near', new Error('broken'))
  await end('far')
  expect(begun).toEqual(['nearer', 'near', 'far', 'later'])
  // somebody can't wait any longer for the last one
  awaited.hurry()
  await end('')
  expect(begun.at(-1)).toBe('awaited')
  expect(awaited.leave()).toBe(false)
})
