import type { Disposer, Key } from '../engine/Emitter'
import type { Node } from '../engine/Node'
import { EventUtils } from './EventUtils'
import type { EventHandler, EventName } from './events'
import { features } from './features'

interface Subscription {
  key: Key
  handler: unknown
  target: unknown
  end: Disposer
}

/** A group of subscriptions on the event bus that end together: with their node, or when the owner clears the group. */
export class EventProxy {
  static readonly #ofNode = new WeakMap<Node, EventProxy>()

  /** The group that belongs to this node. Without a node, a new group that lives until it is cleared. */
  static create(node?: Node | null): EventProxy {
    if (!node) return new EventProxy()
    let group = EventProxy.#ofNode.get(node)
    if (!group) {
      group = new EventProxy()
      EventProxy.#ofNode.set(node, group)
      node.own(() => group?.close())
    }
    return group
  }

  #subscriptions: Subscription[] = []
  #closed = false

  #find(key: Key, handler: unknown, target: unknown): number {
    return this.#subscriptions.findIndex(
      other => other.key === key && other.handler === handler && other.target === target,
    )
  }

  /**
   * Subscribes once: adding the same handler again changes nothing, so reused nodes may subscribe each time they are
   * filled.
   */
  addEvent<K extends EventName>(key: K, handler: EventHandler<K>, target?: unknown): void {
    if (this.#closed || this.#find(key, handler, target) >= 0) return
    // A feature's handler takes the message before it reaches the bus. Messages for several listeners belong in
    // `Feature.events`.
    if (typeof key === 'number' && features.handler(key)) throw new Error(`S_${key} has a handler already`)
    const end = EventUtils.instance.on(key, handler, target)
    this.#subscriptions.push({ key, handler, target, end })
  }

  removeEvent<K extends EventName>(key: K, handler: EventHandler<K>, target?: unknown): void {
    const i = this.#find(key, handler, target)
    if (i < 0) return
    this.#subscriptions[i]?.end()
    this.#subscriptions.splice(i, 1)
  }

  /** Ends all subscriptions of the group. */
  removeAllEventListeners(): void {
    const subscriptions = this.#subscriptions
    this.#subscriptions = []
    for (const { end } of subscriptions) end()
  }

  /** After the node is destroyed, late subscriptions are ignored as well. */
  private close(): void {
    this.#closed = true
    this.removeAllEventListeners()
  }
}
