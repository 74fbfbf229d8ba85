import { expect, test } from 'vitest'
import { Emitter } from './Emitter'

test('calls handlers in order, with their target and all arguments', () => {
  const e = new Emitter()
  const calls: unknown[] = []
  const target = { name: 't' }
  e.on(
    'x',
    function (this: typeof target, ...args: number[]) {
      calls.push(this.name, ...args)
    } as never,
    target,
  )
  e.on('x', (a: number) => calls.push(a))
  e.emit('x', 1, 2)
  e.emit('y', 3)
  expect(calls).toEqual(['t', 1, 2, 1])
})

test('lets handlers subscribe, unsubscribe and emit during an event', () => {
  const e = new Emitter()
  const calls: string[] = []
  const dropped = () => calls.push('dropped')
  const self = () => {
    calls.push('self')
    e.off('x', self)
    e.off('x', dropped)
    e.on('x', () => calls.push('new'))
    e.emit('y')
  }
  e.on('y', () => calls.push('inner'))
  e.on('x', self)
  e.on('x', dropped)
  e.on('x', () => calls.push('last'))
  e.emit('x')
  expect(calls).toEqual(['self', 'inner', 'last'])
  calls.length = 0
  e.emit('x')
  expect(calls).toEqual(['last', 'new'])
})

test('ends subscriptions by disposer, by target and after one call', () => {
  const e = new Emitter()
  let calls = 0
  const count = () => calls++
  const target = {}
  const dispose = e.on('x', count)
  e.on('x', count, target)
  e.on('y', count, target)
  e.once('x', count)
  e.emit('x')
  expect(calls).toBe(3)
  dispose()
  e.emit('x')
  expect(calls).toBe(4)
  e.offTarget(target)
  e.emit('x')
  e.emit('y')
  expect(calls).toBe(4)
  expect(e.size).toBe(0)
})
