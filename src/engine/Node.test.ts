import { afterEach, beforeEach, expect, test } from 'vitest'
import { Component } from './Component'
import { loop } from './loop'
import { Node } from './Node'

let log: string[]
let root: Node
beforeEach(() => {
  log = []
  root = Node.root('Canvas')
})
afterEach(() => root.destroy())

class Probe extends Component {
  static override readonly className: string = 'Probe'
  #say(what: string): void {
    log.push(`${this.node.name} ${what}`)
  }
  override onLoad(): void {
    this.#say('load')
  }
  override onEnable(): void {
    this.#say('enable')
  }
  override start(): void {
    this.#say('start')
  }
  override update(dt: number): void {
    this.#say(`update ${dt}`)
  }
  override onDisable(): void {
    this.#say('disable')
  }
  override onDestroy(): void {
    this.#say('destroy')
  }
}
class Special extends Probe {}

/** Makes a node `a` with a child `b`. Both log what happens to them. */
function branch(): { a: Node; b: Node } {
  const a = new Node('a')
  const b = a.addChild(new Node('b'))
  a.addComponent(Probe)
  b.addComponent(Probe)
  return { a, b }
}

test('loads a subtree from the top down when it is added to a running root, then starts and updates it', () => {
  const { a } = branch()
  expect(log).toEqual([])
  root.addChild(a)
  expect(log.splice(0)).toEqual(['a load', 'b load', 'a enable', 'b enable'])
  loop.step(0.5)
  expect(log.splice(0)).toEqual(['a start', 'b start', 'a update 0.5', 'b update 0.5'])
  a.active = false
  loop.step(0.5)
  expect(log.splice(0)).toEqual(['a disable', 'b disable'])
  a.active = true
  loop.step(0.5)
  expect(log).toEqual(['a enable', 'b enable', 'a update 0.5', 'b update 0.5'])
})

test('starts a component that was hidden before its first frame when it is shown again', () => {
  const { a, b } = branch()
  root.addChild(a)
  b.active = false
  log = []
  loop.step(1)
  expect(log.splice(0)).toEqual(['a start', 'a update 1'])
  b.active = true
  loop.step(1)
  expect(log).toEqual(['b enable', 'b start', 'a update 1', 'b update 1'])
})

test('loads an inactive child only when it is activated', () => {
  const { a, b } = branch()
  b.active = false
  root.addChild(a)
  expect(log.splice(0)).toEqual(['a load', 'a enable'])
  b.active = true
  expect(log).toEqual(['b load', 'b enable'])
})

test('destroys a node immediately, but keeps its place until the end of the frame', () => {
  const { a, b } = branch()
  root.addChild(a)
  const last = root.addChild(new Node('last'))
  let released = 0
  b.getComponent(Probe)?.own(() => released++)
  b.on('hello', () => log.push('heard'))
  log = []
  a.destroy()
  // does nothing more
  a.destroy()
  b.emit('hello')
  expect(log).toEqual(['a disable', 'b disable', 'a destroy', 'b destroy'])
  expect(released).toBe(1)
  expect(a.isValid).toBe(false)
  expect(b.isValid).toBe(false)
  expect(last.siblingIndex).toBe(1)
  expect(root.find('a')).toBeNull()
  loop.step(0)
  expect(last.siblingIndex).toBe(0)
  expect(root.children.length).toBe(1)
  expect(loop.size).toBe(0)
})

test('immediately releases what a destroyed component receives', () => {
  const c = root.addComponent(Probe)
  c.destroy()
  let released = false
  c.own(() => {
    released = true
  })
  expect(released).toBe(true)
})

test('destroys a component that is added to a destroyed node', () => {
  root.destroy()
  const late = root.addComponent(Probe)
  expect(late.isValid).toBe(false)
  expect(root.components).toEqual([])
})

test('finds components by class, base class and registered name', () => {
  const n = root.addChild(new Node('n'))
  const c = n.addComponent(Special)
  expect(n.getComponent(Probe)).toBe(c)
  expect(n.getComponent('Probe')).toBe(c)
  expect(n.getComponent('Nothing')).toBeNull()
  expect(root.getComponentsInChildren(Special)).toEqual([c])
})

test('finds children by a path, and keeps their order', () => {
  const names = () => root.children.map(n => n.name).join('')
  for (const name of 'abc') root.addChild(new Node(name))
  const c = root.find('c')
  c?.addChild(new Node('d'))
  expect(root.find('c/d')?.path).toBe('Canvas/c/d')
  expect(root.find('c/x/y')).toBeNull()
  if (c) c.siblingIndex = 0
  expect(names()).toBe('cab')
  root.find('a')?.toFront()
  expect(names()).toBe('cba')
  // a child that is added again becomes the last one
  if (c) root.addChild(c)
  expect(names()).toBe('bac')
  c?.detach()
  expect(names()).toBe('ba')
  expect(c?.parent).toBeNull()
})
