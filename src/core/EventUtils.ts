import { type Disposer, Emitter, type Key } from '../engine/Emitter'
import type { EventArgs, EventHandler, EventName } from './events'

/** An event target whose central events are typed. */
interface Bus {
  emit<K extends EventName>(key: K, ...args: EventArgs<K>): void
  on<K extends EventName>(key: K, handler: EventHandler<K>, target?: unknown): Disposer
  once<K extends EventName>(key: K, handler: EventHandler<K>, target?: unknown): Disposer
  off<K extends EventName>(key: K, handler?: EventHandler<K>, target?: unknown): void
  /** Ends every subscription of that target. */
  offTarget(target: unknown): void
  /** Somebody hears the key. */
  has(key: Key): boolean
  /** How many subscriptions stand. */
  readonly size: number
}

export class EventUtils {
  /**
   * The one bus of the game. Text keys are application events (`EventType`), number keys are server messages
   * that have no handler of their own; those carry (result, message, errorMessage).
   */
  static readonly instance: Bus = new Emitter()
}
