import type { Component } from '../engine/Component'
import type { Node } from '../engine/Node'
import { prefabs } from '../engine/page/prefabs'
import { LoaderManager } from './loading/LoaderManager'
import { MyLog } from './MyLog'
import { SingleClass } from './SingleClass'

/** The kinds of nodes that are kept for reuse, each in a pool of its own. */
export enum PoolType {
  /** No pool. */
  Default = 0,
  HeadPlayer = 1,
  HeadMonster = 2,
  HeadNpc = 3,
  HeadItem = 4,
  FlyNumComp = 5,
  MsgFollowMouse = 6,
  ItemCell = 7,
  ActivityBtn = 8,
  MenuBtn = 9,
  Resource = 10,
  LabelComp = 11,
  RichTextComp = 12,
  /** The number of the types above. */
  Max = 13,
}

/** Hooks of the component that a pooled node belongs to. */
export interface Pooled {
  /** The node returns to the pool. */
  unuse?(): void
  /** The node is handed out again. */
  reuse?(): void
  /** The pool is full: the node is about to be destroyed. */
  dispose?(): void
}

interface PoolPlan {
  readonly type: PoolType
  readonly prefab: string
  /** The most unused nodes that the pool keeps. */
  readonly capacity: number
  /** The number of nodes that the pool starts with. */
  readonly initial: number
  /** The class name of the component whose hooks are called. */
  readonly handler: string
}

const makePlan = (
  type: PoolType,
  prefab: string,
  capacity: number,
  initial: number,
  handler: string,
): PoolPlan => ({
  type,
  prefab: `prefab/${prefab}`,
  capacity,
  initial,
  handler,
})

/**
 * The pools: type, prefab, `capacity`, `initial`, `handler`. The plates over heads and the flying numbers have no prefab
 * file: their features say by `PoolManager.define` how these nodes are made.
 */
const plans: readonly PoolPlan[] = [
  makePlan(PoolType.LabelComp, 'custom/LabelComp', 100, 50, 'LabelComp'),
  makePlan(PoolType.RichTextComp, 'custom/RichTextComp', 100, 10, 'RichTextComp'),
  makePlan(PoolType.HeadPlayer, 'head/HeadPlayer', 100, 20, 'HeadPlayer'),
  makePlan(PoolType.HeadNpc, 'head/HeadNpc', 100, 20, 'HeadNpc'),
  makePlan(PoolType.HeadMonster, 'head/HeadMonster', 100, 20, 'HeadMonster'),
  makePlan(PoolType.HeadItem, 'head/HeadItem', 100, 10, 'HeadItem'),
  makePlan(PoolType.FlyNumComp, 'hurtnum/FlyNum', 100, 10, 'FlyNumComp'),
  makePlan(PoolType.MsgFollowMouse, 'msg/MsgFollowMouse', 50, 5, 'MsgFollowMouseComp'),
  makePlan(PoolType.ItemCell, 'component/ItemCell', 50, 10, 'ItemCell'),
  makePlan(PoolType.ActivityBtn, 'mainui/ActivityBtn', 25, 10, 'ActivityBtn'),
  makePlan(PoolType.MenuBtn, 'mainui/MenuBtn', 30, 10, 'MenuBtn'),
  makePlan(PoolType.Resource, 'common/ResourceCompUI', 100, 10, 'ResourceComp'),
]

class Pool {
  /** Nodes that were never handed out. */
  readonly #fresh: Node[]
  /** Nodes that were handed out and given back. */
  readonly #returned = new Set<Node>()

  constructor(
    readonly plan: PoolPlan,
    readonly make: () => Node,
  ) {
    this.#fresh = Array.from({ length: plan.initial }, make)
  }

  #handler(node: Node): Pooled | null {
    return node.getComponent(this.plan.handler) as (Component & Pooled) | null
  }

  take(): Node {
    const [node] = this.#returned
    if (!node) return this.#fresh.pop() ?? this.make()
    this.#returned.delete(node)
    this.#handler(node)?.reuse?.()
    return node
  }

  give(node: Node): void {
    if (this.#returned.has(node)) return
    node.active = false
    node.detach()
    if (this.#returned.size + this.#fresh.length >= this.plan.capacity) {
      this.#handler(node)?.dispose?.()
      node.destroy()
    } else {
      this.#returned.add(node)
      this.#handler(node)?.unuse?.()
    }
  }

  empty(): void {
    for (const node of [...this.#fresh, ...this.#returned]) node.destroy()
  }
}

/** Ready-made nodes for small parts of the screen that appear and disappear in large numbers. */
export class PoolManager extends SingleClass {
  static readonly #makers = new Map<PoolType, () => Node>()

  /**
   * Sets how nodes of a type without a prefab file are made. Call it before the pools are filled.
   */
  static define(type: PoolType, make: () => Node): void {
    PoolManager.#makers.set(type, make)
  }

  readonly #pools = new Map<PoolType, Pool>()
  #filling: Promise<unknown> | null = null
  #valid = true

  /** Starts loading the prefabs of the pools before they are needed. */
  static expect(): void {
    for (const { prefab } of plans)
      if (prefabs.has(prefab)) prefabs.load(prefab).catch(error => MyLog.error(error))
  }

  /** Calls back when every pool is filled or has failed. */
  initPool(done: () => void): void {
    this.#filling ??= Promise.all(plans.map(each => this.#makePool(each)))
    this.#filling.then(done)
  }

  async #makePool(plan: PoolPlan): Promise<void> {
    // types without a prefab or a maker get no pool
    if (!PoolManager.#makers.has(plan.type) && !prefabs.has(plan.prefab)) return
    try {
      const make = PoolManager.#makers.get(plan.type) ?? (await this.#loadPrefab(plan))
      if (this.#valid) this.#pools.set(plan.type, new Pool(plan, make))
      else MyLog.log('pool is destroy')
    } catch (error) {
      MyLog.error('create prefab pool failed:', PoolType[plan.type], error)
    }
  }

  #loadPrefab(plan: PoolPlan): Promise<() => Node> {
    return new Promise((ready, fail) => {
      LoaderManager.loadRes(plan.prefab, (error, prefab) => {
        if (prefab) ready(() => prefab.make())
        else fail(error)
      })
    })
  }

  override destroy(): void {
    this.#valid = false
    for (const pool of this.#pools.values()) pool.empty()
    this.#pools.clear()
  }

  /** An active node without a parent. Null for a type without a pool. */
  static create(type = PoolType.Default): Node | null {
    const pool = PoolManager.getInstance().#pools.get(type)
    if (!pool) {
      MyLog.log('对象池没有此对象', PoolType[type])
      return null
    }
    const node = pool.take()
    node.active = true
    return node
  }

  /** Returns a node to the pool of its type. Without a pool, nothing happens to it. */
  static recycle(node: Node | null | undefined, type = PoolType.Default): void {
    if (node?.isValid) PoolManager.getInstance().#pools.get(type)?.give(node)
  }

  /** Makes the parent hold exactly `count` nodes of the pool. */
  static createItemByCount(parent: Node, count: number, type: PoolType): void {
    if (!PoolManager.getInstance().#pools.has(type)) return
    // destroyed nodes remain in `children` until the end of the frame
    const existing = parent.children.filter(child => child.isValid)
    for (const node of existing.slice(count)) PoolManager.recycle(node, type)
    for (let i = existing.length; i < count; i++) {
      const node = PoolManager.create(type)
      node?.setPosition(0, 0)
      if (node) parent.addChild(node)
    }
  }
}
