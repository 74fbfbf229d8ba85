import { Component } from '../engine/Component'
import type { Disposer } from '../engine/Emitter'
import { loop } from '../engine/loop'
import { nativeManager } from '../needs/nativeManager'
import { EventProxy } from './EventProxy'
import { EventType } from './EventType'
import { GameUtils } from './GameUtils'
import { ReConnectManager } from './net/ReConnectManager'

/**
 * The worker's script. Its timer keeps full pace while the page is hidden, when frames and the page's own timers slow
 * down.
 */
const TICKER_SCRIPT = `setInterval(() => postMessage(0), 30)`

/**
 * Keeps the game running while the page is hidden. Reports when the page is hidden and shown, and when the device has a
 * network again.
 */
export class BackGroundManager extends Component {
  /** Calls `tick` every 30 ms until the returned function is called. */
  static startTicks = (tick: () => void): Disposer => {
    const url = URL.createObjectURL(new Blob([TICKER_SCRIPT], { type: 'text/javascript' }))
    const worker = new Worker(url)
    worker.onmessage = tick
    return () => {
      worker.terminate()
      URL.revokeObjectURL(url)
    }
  }

  /** Stops the worker's ticks. Null while the page is visible. */
  worker: Disposer | null = null

  override onLoad(): void {
    this.own(() => this.#endTicks())
    const onNetwork = () => ReConnectManager.getInstance().onNetwork()
    window.addEventListener('online', onNetwork)
    this.own(() => window.removeEventListener('online', onNetwork))
    // in the app, the phone's shell reports this instead of the page
    if (nativeManager.isNative()) {
      EventProxy.create(this.node).addEvent(EventType.BACKGROUND_CHANGE, this.onChangeBackGround, this)
      return
    }
    const listen = () => this.onVisibilityChange(document.hidden)
    document.addEventListener('visibilitychange', listen)
    this.own(() => document.removeEventListener('visibilitychange', listen))
    // the page may have been hidden while the scene was loading
    if (document.hidden) listen()
  }

  private onVisibilityChange(hidden: boolean): void {
    this.#endTicks()
    if (hidden) this.worker = BackGroundManager.startTicks(() => loop.tick())
    this.onChangeBackGround(hidden)
  }

  private onChangeBackGround(inBackground: boolean): void {
    GameUtils.doEnterBackground(inBackground)
  }

  #endTicks(): void {
    this.worker?.()
    this.worker = null
  }
}
