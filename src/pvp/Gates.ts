import { hunt } from '../combat/auto/hunt'
import { SelfControl } from '../combat/auto/SelfControl'
import { EventProxy } from '../core/EventProxy'
import { EventType } from '../core/EventType'
import { GameAPI } from '../core/GameAPI'
import { TimeManager } from '../core/TimeManager'
import { MsgManager } from '../ui/notices/MsgManager'
import type { UIBase } from '../ui/panels/UIBase'
import { MapLayer } from '../world/map/MapLayer'
import { Announcement } from './Announcement'
import { hasWayIn } from './march'

/** The area of a map's gates. */
const GATES = 1

/**
 * Holds the player back on the map of a contest until it begins, as the server does. It belongs to the panel that follows
 * the contest: with that it ends, and touches no other map.
 */
export class Gates {
  #timer = 0
  #end = 0
  #isClosed = false
  #isShut = false
  #plan: (() => void) | undefined
  /** Where the player was sent last. */
  #errand: (() => void) | undefined
  /** He fell on the way there, or fighting by himself, and goes again as soon as he is back. */
  #goesOn = false
  readonly #notice: Announcement | undefined

  /** With a notice it is announced when they open. */
  constructor(owner: UIBase, notice?: string) {
    if (notice) this.#notice = new Announcement(owner, notice)
    const events = EventProxy.create(owner.node)
    // latecomers may be told before the map is there
    events.addEvent(EventType.MAP_LOADED, () => this.#set())
    events.addEvent(EventType.CRITTER_DEAD, id => {
      if (id !== GameAPI.selfId) return
      this.#goesOn = SelfControl.getInstance().needAutoMove || GameAPI.me.isAutoFighting
    })
    events.addEvent(EventType.CRITTER_RELIVE, id => {
      if (id !== GameAPI.selfId || !this.#goesOn) return
      this.#goesOn = false
      if (this.#errand) this.pass(this.#errand)
    })
    owner.own(() => {
      TimeManager.clearTimer(this.#timer)
      TimeManager.clearTimer(this.#end)
      // what he held is on this map
      if (hunt.prey?.isPost) hunt.prey = null
    })
  }

  /** They open in `ms`; 0 when they are open. */
  openIn(ms: number): void {
    TimeManager.clearTimer(this.#timer)
    this.#isClosed = ms > 0
    this.#set()
    if (ms > 0) {
      this.#notice?.show(ms)
      this.#timer = TimeManager.doOnce(() => this.openIn(0), ms / 1000)
      return
    }
    this.#plan?.()
    this.#plan = undefined
  }

  /** They fall shut in `ms`, and stay so. */
  closeIn(ms: number): void {
    TimeManager.clearTimer(this.#end)
    const close = () => {
      this.#isClosed = this.#isShut = true
      this.#set()
    }
    if (ms > 0) this.#end = TimeManager.doOnce(close, ms / 1000)
    else close()
  }

  /** Sends the player on his way: now, or as soon as they open. */
  pass(go: () => void): void {
    this.#errand = go
    // gates that have fallen shut hold nobody who was through
    if (!this.#isClosed || (this.#isShut && hasWayIn())) go()
    else if (this.#isShut) MsgManager.showErrorText('宫门已经关闭')
    else {
      this.#plan = go
      MsgManager.showErrorText('开战后自动前往')
    }
  }

  #set(): void {
    MapLayer.instance?.setAreaBlockState(GATES, this.#isClosed ? 1 : 0)
  }
}
