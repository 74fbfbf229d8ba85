import { expect, test } from 'vitest'
import { Emitter } from './Emitter'

test('delivers in order, to the target, with all arguments', () => {
  const e = new Emitter()
  const heard: unknown[] = []
  const target = { name: 't' }
  e.on(
    'x',
    function (this: typeof target, ...args: number[]) {
      heard.push(this.name, ...args)
    } as never,
    target,
  )
  e.on('x', (a: number) => heard.push(a))
  e.emit('x', 1, 2)
  e.emit('y', 3)
  expect(heard).toEqual(['t', 1, 2, 1])
})

test('handlers change the list and emit again while a delivery runs', () => {
  const e = new Emitter()
  const heard: string[] = []
  const dropped = () => heard.push('dropped')
  const self = () => {
    heard.push('self')
    e.off('x', self)
    e.off('x', dropped)
    e.on('x', () => heard.push('new'))
    e.emit('y')
  }
  e.on('y', () => heard.push('inner'))
  e.on('x', self)
  e.on('x', dropped)
  e.on('x', () => heard.push('last'))
  e.emit('x')
  expect(heard).toEqual(['self', 'inner', 'last'])
  heard.length = 0
  e.emit('x')
  expect(heard).toEqual(['last', 'new'])
})

test('subscriptions end by their disposer, by handler, by target and after one call', () => {
  const e = new Emitter()
  const count = { n: 0 }
  const add = () => count.n++
  const a = {}
  const off = e.on(7, add)
  e.on(7, add, a)
  e.on(8, add, a)
  e.once(7, add)
  e.emit(7)
  expect(count.n).toBe(3)
  off()
  e.emit(7)
  expect(count.n).toBe(4)
  e.offTarget(a)
  e.emit(7)
  e.emit(8)
  expect([count.n, e.size]).toEqual([4, 0])
})
