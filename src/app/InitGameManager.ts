import { ProtoId } from '../../protocol/ids'
import { EventProxy } from '../core/EventProxy'
import { EventType } from '../core/EventType'
import { features } from '../core/features'
import { NetAPI } from '../core/net/NetAPI'
import { TimeManager } from '../core/TimeManager'
import { Component } from '../engine/Component'

/** Requests that are sent when the main screen exists, and again whenever the server has sent the complete state. */
const newsRequests = [ProtoId.C_6, ProtoId.C_653, ProtoId.C_522, ProtoId.C_877]

/** Seconds between the last message about an opened feature and these requests. */
const REQUEST_DELAY = 0.3

/** Calls the hooks of all features when the player enters the world, returns to it or leaves it. */
export class InitGameManager extends Component {
  static override readonly className: string = 'InitGameManager'

  #hasEntered = false
  #requestTimer = 0

  override onLoad(): void {
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.INIT_MANAGER, () => features.runStep('loggedIn'))
    events.addEvent(EventType.CLIENT_INIT_OVER, () => {
      this.#hasEntered = true
      features.runStep('entered')
      this.#requestNews(ProtoId.C_5)
      features.runStep('resumed')
    })
    // the connection to the world is ready, for the first time or again
    events.addEvent(ProtoId.S_12, () => {
      if (!this.#hasEntered) return
      this.#requestNews()
      features.runStep('resumed')
    })
    // a page that wakes from sleep receives one such message for each feature that has opened in the meantime
    events.addEvent(ProtoId.S_42, () => {
      TimeManager.clearTimer(this.#requestTimer)
      this.#requestTimer = TimeManager.doOnce(() => this.#requestNews(), REQUEST_DELAY)
    })
    this.own(() => TimeManager.clearTimer(this.#requestTimer))
  }

  #requestNews(...first: ProtoId[]): void {
    TimeManager.clearTimer(this.#requestTimer)
    features.runStep('ready')
    for (const id of [...first, ...newsRequests]) NetAPI.sendMsg(id)
  }

  override onDestroy(): void {
    features.runStep('ended')
  }
}
