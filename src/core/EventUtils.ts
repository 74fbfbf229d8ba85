import { type Disposer, Emitter, type Key } from '../engine/Emitter'
import type { EventArgs, EventHandler, EventName } from './events'

/** An event bus whose central events are typed. */
interface Bus {
  emit<K extends EventName>(key: K, ...args: EventArgs<K>): void
  on<K extends EventName>(key: K, handler: EventHandler<K>, target?: unknown): Disposer
  once<K extends EventName>(key: K, handler: EventHandler<K>, target?: unknown): Disposer
  off<K extends EventName>(key: K, handler?: EventHandler<K>, target?: unknown): void
  /** Ends all subscriptions of that target. */
  offTarget(target: unknown): void
  /** Whether the key has any subscription. */
  has(key: Key): boolean
  /** The number of subscriptions. */
  readonly size: number
}

export class EventUtils {
  /**
   * The game's only event bus. Text keys are application events (`EventType`). Number keys are server messages without
   * a handler in a feature; they carry (result, message, errorMessage).
   */
  static readonly instance: Bus = new Emitter()
}
