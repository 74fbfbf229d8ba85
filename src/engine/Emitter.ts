import { faults } from './faults'

export type Key = string | number
export type Handler = (...args: never[]) => unknown
/** Ends a subscription, or releases what somebody held. */
export type Disposer = () => void

interface Subscription {
  handler: Handler
  target: unknown
  once: boolean
  dropped: boolean
}

/**
 * An event emitter. `emit` calls the handlers immediately, in the order of subscription. Handlers may subscribe and
 * unsubscribe during that: removed handlers aren't called any more, and new ones are called from the next `emit` on.
 */
export class Emitter {
  readonly #lists = new Map<Key, Subscription[]>()

  /** Adds a handler. It is called with `target` as its `this`, and `offTarget` removes all handlers of a target. */
  on(key: Key, handler: Handler, target?: unknown): Disposer {
    return this.#add(key, { handler, target, once: false, dropped: false })
  }

  once(key: Key, handler: Handler, target?: unknown): Disposer {
    return this.#add(key, { handler, target, once: true, dropped: false })
  }

  #add(key: Key, subscription: Subscription): Disposer {
    const list = this.#lists.get(key)
    if (list) list.push(subscription)
    else this.#lists.set(key, [subscription])
    return () => this.#drop(key, s => s === subscription)
  }

  /** Removes the subscriptions of a key, limited to a handler and a target if they are given. */
  off(key: Key, handler?: Handler, target?: unknown): void {
    this.#drop(key, s => (!handler || s.handler === handler) && (target === undefined || s.target === target))
  }

  offTarget(target: unknown): void {
    for (const key of [...this.#lists.keys()]) this.#drop(key, s => s.target === target)
  }

  clear(): void {
    for (const key of [...this.#lists.keys()]) this.#drop(key, () => true)
  }

  /** Removes subscriptions. The list is copied, so that a running `emit` keeps the one that it started with. */
  #drop(key: Key, isRemoved: (s: Subscription) => boolean): void {
    const list = this.#lists.get(key)
    if (!list) return
    const rest: Subscription[] = []
    for (const s of list) {
      if (isRemoved(s)) s.dropped = true
      else rest.push(s)
    }
    if (rest.length) this.#lists.set(key, rest)
    else this.#lists.delete(key)
  }

  has(key: Key): boolean {
    return this.#lists.has(key)
  }

  /** The number of subscriptions. It reveals windows that don't remove theirs. */
  get size(): number {
    let n = 0
    for (const list of this.#lists.values()) n += list.length
    return n
  }

  emit(key: Key, ...args: unknown[]): void {
    const list = this.#lists.get(key)
    if (!list) return
    for (let i = 0, n = list.length; i < n; i++) {
      const s = list[i]
      if (!s || s.dropped) continue
      if (s.once) this.#drop(key, other => other === s)
      try {
        ;(s.handler as (...a: unknown[]) => unknown).apply(s.target, args)
      } catch (error) {
        faults.report(error)
      }
    }
  }
}
