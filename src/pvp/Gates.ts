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
import { canReachMiddle } from './march'

/** The number of the area in which a map's gates stand. */
const GATES = 1

/**
 * The gates on the map of a contest, which hold the player back until it begins, as on the server. They belong to the
 * panel of the contest, and end with it, so that they affect no other map.
 */
export class Gates {
  /** The timers for opening and for closing again. */
  #openTimer = 0
  #closeTimer = 0
  #isClosed = false
  /** The gates have closed for the rest of the contest. */
  #isClosedForGood = false
  /** The way on which the player is sent as soon as the gates open. */
  #waiting: (() => void) | undefined
  /** The last way on which the player was sent. */
  #lastWay: (() => void) | undefined
  /** The player died on that way or in an automatic fight, so he is sent there again when he revives. */
  #returns = false
  readonly #notice: Announcement | undefined

  /** With a `notice` the time until they open is announced. */
  constructor(owner: UIBase, notice?: string) {
    if (notice) this.#notice = new Announcement(owner, notice)
    const events = EventProxy.create(owner.node)
    // the server's message may arrive before the map is loaded
    events.addEvent(EventType.MAP_LOADED, () => this.#update())
    events.addEvent(EventType.CRITTER_DEAD, id => {
      if (id !== GameAPI.selfId) return
      this.#returns = SelfControl.getInstance().needAutoMove || GameAPI.me.isAutoFighting
    })
    events.addEvent(EventType.CRITTER_RELIVE, id => {
      if (id !== GameAPI.selfId || !this.#returns) return
      this.#returns = false
      if (this.#lastWay) this.pass(this.#lastWay)
    })
    owner.own(() => {
      TimeManager.clearTimer(this.#openTimer)
      TimeManager.clearTimer(this.#closeTimer)
      // ends the guard over a flag of this map (see `marchToFlag`)
      if (hunt.prey?.isPost) hunt.prey = null
    })
  }

  /** Keeps the gates closed for so many ms; 0 opens them. */
  openIn(ms: number): void {
    TimeManager.clearTimer(this.#openTimer)
    this.#isClosed = ms > 0
    this.#update()
    if (ms > 0) {
      this.#notice?.show(ms)
      this.#openTimer = TimeManager.doOnce(() => this.openIn(0), ms / 1000)
      return
    }
    this.#waiting?.()
    this.#waiting = undefined
  }

  /** Closes the gates in so many ms for the rest of the contest. */
  closeIn(ms: number): void {
    TimeManager.clearTimer(this.#closeTimer)
    const close = () => {
      this.#isClosed = this.#isClosedForGood = true
      this.#update()
    }
    if (ms > 0) this.#closeTimer = TimeManager.doOnce(close, ms / 1000)
    else close()
  }

  /** Sends the player on his way: now, or as soon as the gates open. */
  pass(go: () => void): void {
    this.#lastWay = go
    // a player who is inside when the gates close for good can go on
    if (!this.#isClosed || (this.#isClosedForGood && canReachMiddle())) go()
    else if (this.#isClosedForGood) MsgManager.showErrorText('宫门已经关闭')
    else {
      this.#waiting = go
      MsgManager.showErrorText('开战后自动前往')
    }
  }

  #update(): void {
    MapLayer.instance?.setAreaBlockState(GATES, this.#isClosed ? 1 : 0)
  }
}
