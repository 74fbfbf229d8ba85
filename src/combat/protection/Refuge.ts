import { type CmdOption, CmdUtils } from '../../core/CmdUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { isBoss } from '../../world/figures/mapRelations'
import { MapManager } from '../../world/map/MapManager'
import { hunt } from '../auto/hunt'
import { lifeLeft } from './health'

/** Who has so much of its life again goes back, or who has rested so many ms. */
const WELL = 80
const REST = 12_000

const huntFor = (prey: typeof hunt.prey): CmdOption => ({ cmd: 'autofight', ...(prey && { pars: prey }) })

/** Who was fighting by itself as it fled home goes back when it is well, unless somebody leads it meanwhile. */
export class Refuge {
  readonly #events = EventProxy.create()
  #timer = 0

  /** The player is about to leave for the city. */
  seek(): void {
    this.forget()
    const from = GameAPI.curMapId
    const { prey } = hunt
    this.#events.addEvent(EventType.MAP_ENTER, (map: string) => {
      this.forget()
      if (map !== from) this.#rest(from, prey)
    })
    // it was too late: the hunt goes on as after any death
    this.#events.addEvent(EventType.CRITTER_RELIVE, id => {
      if (id !== GameAPI.selfId) return
      this.forget()
      if (!prey || !isBoss(prey.id)) CmdUtils.doCmdOption(huntFor(prey))
    })
  }
  forget(): void {
    TimeManager.clearTimer(this.#timer)
    this.#events.removeAllEventListeners()
  }

  #rest(from: string, prey: typeof hunt.prey): void {
    const since = ServerTimeUtils.clientTime
    const leave = () => this.forget()
    // somebody takes the player elsewhere
    this.#events.addEvent(EventType.MAP_WILL_CHANGE, leave)
    this.#events.addEvent(EventType.CRITTER_POS_CHANGE, id => id === GameAPI.selfId && leave())
    this.#timer = TimeManager.doLoop(() => {
      if (lifeLeft() < WELL && ServerTimeUtils.clientTime - since < REST) return
      this.forget()
      MapManager.getInstance().flyByMapId(from, huntFor(prey), false)
    }, 1)
  }
}
