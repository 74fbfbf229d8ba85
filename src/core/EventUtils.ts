import { type Disposer, Emitter, type Key } from '../engine/Emitter'
import type { EventArgs, EventHandler, EventName } from './events'

/** An event bus whose central events are typed. */
interface Bus {
  /** Calls all subscribed handlers, before it returns. */
  emit<K extends EventName>(key: K, ...args: EventArgs<K>): void
  /** Subscribes a handler. The returned function ends the subscription. */
  on<K extends EventName>(key: K, handler: EventHandler<K>, target?: unknown): Disposer
  /** Subscribes a handler for the next such event only. */
  once<K extends EventName>(key: K, handler: EventHandler<K>, target?: unknown): Disposer
  off<K extends EventName>(key: K, handler?: EventHandler<K>, target?: unknown): void
  /** Ends all subscriptions of that target. */
  offTarget(target: unknown): void
  /** Whether the key has any subscription. */
  has(key: Key): boolean
  /** The number of subscriptions. */
  readonly size: number
}

/** Gives access to the event bus. */
export class EventUtils {
  /**
   * The game's only event bus. Text keys are application events (`EventType`). Number keys are server messages without
   * a handler in a feature; they carry (result, message, errorMessage).
   */
  static readonly instance: Bus = new Emitter()
}
