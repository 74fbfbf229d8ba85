import { ProtoId } from '../../protocol/ids'
import { EventProxy } from '../core/EventProxy'
import { EventType } from '../core/EventType'
import { features } from '../core/features'
import { NetAPI } from '../core/net/NetAPI'
import { TimeManager } from '../core/TimeManager'
import { Component } from '../engine/Component'

/** What the server is asked for once the main screen is there, and again whenever it has told all anew. */
const questions = [ProtoId.C_6, ProtoId.C_653, ProtoId.C_522, ProtoId.C_877]

/** Seconds after the last telling of all anew. */
const SETTLES = 0.3

/** Tells all features when a player comes into the world, or back into it, and when the scene ends. */
export class InitGameManager extends Component {
  static override readonly className: string = 'InitGameManager'

  #hasEntered = false
  #soon = 0

  override onLoad(): void {
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.INIT_MANAGER, () => features.tell('loggedIn'))
    events.addEvent(EventType.CLIENT_INIT_OVER, () => {
      this.#hasEntered = true
      features.tell('entered')
      this.#ask(ProtoId.C_5)
      features.tell('resumed')
    })
    events.addEvent(ProtoId.S_12, () => {
      if (!this.#hasEntered) return
      this.#ask()
      features.tell('resumed')
    })
    // a page that has slept hears of all that has opened meanwhile, one by one
    events.addEvent(ProtoId.S_42, () => {
      TimeManager.clearTimer(this.#soon)
      this.#soon = TimeManager.doOnce(() => this.#ask(), SETTLES)
    })
    this.own(() => TimeManager.clearTimer(this.#soon))
  }

  #ask(...first: ProtoId[]): void {
    TimeManager.clearTimer(this.#soon)
    features.tell('ready')
    for (const id of [...first, ...questions]) NetAPI.sendMsg(id)
  }

  override onDestroy(): void {
    features.tell('ended')
  }
}
