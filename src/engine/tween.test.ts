import { expect, test } from 'vitest'
import { loop } from './loop'
import { Node } from './Node'
import { Tween, tween } from './tween'

test('runs parts one after another, and passes on the remaining time', () => {
  const t = { x: 0, y: 10 }
  let done = 0
  tween(t)
    .delay(1)
    .to(1, { x: 10 })
    .by(1, { x: 10, y: -10 })
    .call(() => done++)
    .start()
  loop.step(1.5)
  expect(t).toEqual({ x: 5, y: 10 })
  loop.step(1)
  expect(t).toEqual({ x: 15, y: 5 })
  loop.step(1)
  expect(t).toEqual({ x: 20, y: 0 })
  expect(done).toBe(1)
  expect(Tween.count).toBe(0)
})

test('repeats a shake, and ends where it began', () => {
  const t = { x: 0 }
  tween(t)
    .repeat(2, s => s.by(0.05, { x: 3 }).by(0.05, { x: -3 }))
    .start()
  loop.step(0.05)
  expect(t.x).toBeCloseTo(3)
  loop.step(0.1)
  expect(t.x).toBeCloseTo(3)
  loop.step(0.06)
  expect(t.x).toBe(0)
  expect(Tween.count).toBe(0)
})

test('stops tweens by tag, by target and with their node', () => {
  const node = Node.root('n')
  const t = { x: 0 }
  tween(t).tag(5).to(1, { x: 1 }).start()
  tween(t).to(1, { x: 1 }).start()
  tween(node)
    .repeatForever(s => s.by(1, { x: 1 }))
    .start()
  Tween.stopAllByTag(5)
  expect(Tween.count).toBe(2)
  Tween.stopAllByTarget(t)
  loop.step(2.5)
  expect([t.x, node.x]).toEqual([0, 2.5])
  node.destroy()
  loop.step(1)
  expect(node.x).toBe(2.5)
  expect(Tween.count).toBe(0)
})

test("doesn't freeze on an endless repetition of callbacks", () => {
  let n = 0
  const t = tween({})
    .repeatForever(s => s.call(() => n++))
    .start()
  loop.step(1)
  expect(n).toBe(1)
  t.stop()
})

test('ends an endless repetition when its callback stops the tween', () => {
  let calls = 0
  const polling = tween({}).repeatForever(s =>
    s.delay(0.1).call(() => {
      calls++
      polling.stop()
    }),
  )
  polling.start()
  loop.step(0.5)
  loop.step(0.5)
  expect(calls).toBe(1)
  expect(Tween.count).toBe(0)
})

test('runs again from the beginning when its callback restarts the tween', () => {
  let calls = 0
  const repeated = tween({})
    .delay(0.1)
    .call(() => {
      calls++
      if (calls < 2) repeated.start()
    })
  repeated.start()
  loop.step(0.5)
  expect(calls).toBe(1)
  loop.step(0.5)
  loop.step(0.5)
  expect(calls).toBe(2)
  expect(Tween.count).toBe(0)
})

test('runs no further parts after a callback has destroyed the target', () => {
  const node = Node.root('n')
  let calls = 0
  tween(node)
    .call(() => node.destroy())
    .call(() => calls++)
    .start()
  loop.step(0.5)
  loop.step(0.5)
  expect(calls).toBe(0)
  expect(Tween.count).toBe(0)
})
