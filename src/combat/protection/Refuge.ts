import { type CmdOption, CmdUtils } from '../../core/CmdUtils'
import { DataAPI } from '../../core/DataAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { taskManager } from '../../needs/taskManager'
import { MsgManager } from '../../ui/notices/MsgManager'
import { isBoss } from '../../world/figures/mapRelations'
import { byItself } from '../../world/map/choice'
import { MapManager } from '../../world/map/MapManager'
import { currentPrey, type Prey } from '../auto/hunt'
import { lifeLeft } from './health'

/** The player returns to the fight with this percentage of his life, or after resting for MAX_REST ms. */
const RETURN_LIFE = 80
const MAX_REST = 12_000

/** A boss is too strong if the player has fled from it this often within ESCAPE_PERIOD ms. */
const MAX_ESCAPES = 3
const ESCAPE_PERIOD = 600_000

const huntCommand = (prey: Prey | null): CmdOption => ({ cmd: 'autofight', ...(prey && { pars: prey }) })

/** Returns the player to his automatic fight after he has fled to town and healed, unless he does something else. */
export class Refuge {
  readonly #events = EventProxy.create()
  #timer = 0
  /** The client's times at which the player fled from the boss that he fights. */
  #escapes: { boss: string; times: number[] } = { boss: '', times: [] }

  /** Runs right before the player flees to town. */
  seek(): void {
    this.forget()
    const mapBefore = GameAPI.curMapId
    const prey = currentPrey()
    const strongBoss = this.#recordEscape(prey?.id)
    this.#events.addEvent(EventType.MAP_ENTER, (map: string) => {
      this.forget()
      if (map === mapBefore) return
      // the main task must not start by itself while he rests
      taskManager.stand()
      if (strongBoss) MsgManager.showErrorText(`${strongBoss}太强，先变强些再来`)
      else this.#rest(mapBefore, prey)
    })
    // he died before he could flee: the hunt continues as after any other death
    this.#events.addEvent(EventType.CRITTER_RELIVE, id => {
      if (id !== GameAPI.selfId) return
      this.forget()
      if (!prey || !isBoss(prey.id)) CmdUtils.doCmdOption(huntCommand(prey))
    })
  }
  forget(): void {
    TimeManager.clearTimer(this.#timer)
    this.#events.removeAllEventListeners()
  }

  /** Records an escape from a boss. Returns the boss's name if it is too strong for the player. */
  #recordEscape(id?: string): string | undefined {
    if (!id || !isBoss(id)) return undefined
    const now = ServerTimeUtils.clientTime
    const recentTimes =
      this.#escapes.boss === id ? this.#escapes.times.filter(time => now - time < ESCAPE_PERIOD) : []
    this.#escapes = { boss: id, times: [...recentTimes, now] }
    return recentTimes.length + 1 < MAX_ESCAPES ? undefined : DataAPI.getMonsterData(id)?.name
  }

  #rest(from: string, prey: Prey | null): void {
    const since = ServerTimeUtils.clientTime
    const cancel = () => this.forget()
    // the player leaves by himself
    this.#events.addEvent(EventType.MAP_WILL_CHANGE, cancel)
    this.#events.addEvent(EventType.CRITTER_POS_CHANGE, id => id === GameAPI.selfId && cancel())
    this.#timer = TimeManager.doLoop(() => {
      if (lifeLeft() < RETURN_LIFE && ServerTimeUtils.clientTime - since < MAX_REST) return
      this.forget()
      byItself(() => MapManager.getInstance().flyByMapId(from, huntCommand(prey), { quietly: true }))
    }, 1)
  }
}
