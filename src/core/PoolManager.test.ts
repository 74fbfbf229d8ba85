import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Component } from '../engine/Component'
import { Node } from '../engine/Node'
import { type Prefab, prefabs } from '../engine/page/prefabs'
import { LoaderManager } from './loading/LoaderManager'
import { PoolManager, PoolType } from './PoolManager'

const log: string[] = []

class ActivityBtn extends Component {
  static override readonly className: string = 'ActivityBtn'
  unuse() {
    log.push('unuse')
  }
  reuse() {
    log.push('reuse')
  }
  dispose() {
    log.push('dispose')
  }
}

function makeButton(): Node {
  const node = new Node('ActivityBtn')
  node.addComponent(ActivityBtn)
  return node
}

function failToMake(): Node {
  throw new Error('no such part')
}

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(prefabs, 'has').mockReturnValue(true)
  vi.spyOn(LoaderManager, 'loadRes').mockImplementation((path, callback) => {
    const loaded = callback as (error: unknown, prefab: Prefab | null) => void
    if (path === 'prefab/mainui/ActivityBtn') loaded(null, { make: makeButton } as Prefab)
    else if (path === 'prefab/mainui/MenuBtn') loaded(null, { make: failToMake } as Prefab)
    else loaded('not found', null)
  })
  await new Promise<void>(done => PoolManager.getInstance().initPool(done))
  log.length = 0
})
afterEach(() => {
  PoolManager.destroyInstance()
  vi.restoreAllMocks()
})

test('adds and removes nodes until a parent has the requested number', () => {
  const parent = Node.root('parent')
  PoolManager.createItemByCount(parent, 2, PoolType.ActivityBtn)
  const [first, second] = parent.children
  second?.setPosition(5, 5)
  PoolManager.createItemByCount(parent, 1, PoolType.ActivityBtn)
  expect(parent.children).toEqual([first])
  PoolManager.createItemByCount(parent, 5, PoolType.ActivityBtn)
  expect(parent.children[1]).toBe(second)
  expect(parent.children.map(n => [n.active, n.x, n.y])).toEqual(Array(5).fill([true, 0, 0]))
  PoolManager.createItemByCount(parent, 0, PoolType.ActivityBtn)
  expect(parent.children).toEqual([])
  parent.destroy()
})

test('destroys returned nodes when the pool is full', () => {
  /** The `capacity` of the pool for these buttons. */
  const CAPACITY = 25
  const nodes = Array.from({ length: CAPACITY + 5 }, () => PoolManager.create(PoolType.ActivityBtn))
  for (const node of nodes) PoolManager.recycle(node, PoolType.ActivityBtn)
  expect(nodes.filter(node => node?.isValid)).toHaveLength(CAPACITY)
  expect(log.filter(hook => hook === 'dispose')).toHaveLength(5)
})

test('keeps a node in the pool only once, even if it is returned twice', () => {
  const node = PoolManager.create(PoolType.ActivityBtn)
  for (let i = 0; i < 2; i++) PoolManager.recycle(node, PoolType.ActivityBtn)
  expect(PoolManager.create(PoolType.ActivityBtn)).toBe(node)
  expect(PoolManager.create(PoolType.ActivityBtn)).not.toBe(node)
  expect(log).toEqual(['unuse', 'reuse'])
  node?.destroy()
  PoolManager.recycle(node, PoolType.ActivityBtn)
  expect(PoolManager.create(PoolType.ActivityBtn)?.isValid).toBe(true)
})

test('ignores types that have no pool', () => {
  expect(PoolManager.create()).toBeNull()
  expect(console.log).toHaveBeenCalledWith('对象池没有此对象', 'Default')
  const node = makeButton()
  PoolManager.recycle(node)
  PoolManager.recycle(null, PoolType.ActivityBtn)
  expect(node.active).toBe(true)
})

test('has no pool for a type whose prefab is missing or fails', () => {
  expect(console.error).toHaveBeenCalledWith('create prefab pool failed:', 'LabelComp', 'not found')
  expect(PoolManager.create(PoolType.LabelComp)).toBeNull()
  expect(PoolManager.create(PoolType.MenuBtn)).toBeNull()
})

test('destroys all nodes with the service', () => {
  const node = PoolManager.create(PoolType.ActivityBtn)
  PoolManager.recycle(node, PoolType.ActivityBtn)
  PoolManager.destroyInstance()
  expect(node?.isValid).toBe(false)
  expect(PoolManager.create(PoolType.ActivityBtn)).toBeNull()
})
