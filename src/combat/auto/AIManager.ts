import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { SingleClass } from '../../core/SingleClass'
import { CritterType, MOVE_TYPE } from '../../world/figures/CritterConst'
import type { CritterData } from '../../world/figures/CritterData'
import { CritterManager } from '../../world/figures/CritterManager'
import type { CellPair } from '../../world/tables'
import { PickManager } from '../picking/PickManager'
import * as escapes from './escapes'
import { hunt } from './hunt'
import { SelfControl } from './SelfControl'

const here = () => DataManager.getData('MapCfg', GameAPI.curMapId)

/** What an automatic fight needs between its enemies: the next one, and places to look for more. */
export class AIManager extends SingleClass {
  static readonly transfer2Home = escapes.transfer2Home
  static readonly transferByRandom = escapes.transferByRandom

  /** Those of the current map that are still to be visited. */
  hangupPoints: CellPair[] | undefined
  readonly #events = EventProxy.create()

  init(): void {
    this.destroy()
    this.#events.addEvent(EventType.ADD_ENEMY, bag => this.addEnemy(bag as CritterData))
    this.#events.addEvent(EventType.MAP_ENTER, () => this.handleEnterMap())
    this.handleEnterMap()
  }
  override destroy(): void {
    this.#events.removeAllEventListeners()
  }

  /** Who has no enemy turns to the one who comes. */
  addEnemy(bag: CritterData): void {
    const { selfData } = GameAPI
    if (!selfData?.isAutoFighting || selfData.targetId || PickManager.isNeedPickItem()) return
    if (bag.getNumber(ATT.net_type) !== CritterType.MONSTER) return
    if (bag.getBoolen(ATT.net_dead) || bag.getBoolen(ATT.net_not_selected)) return
    if (hunt.prey && bag.getString(ATT.net_template_id) !== hunt.prey.id) return
    const enemy = CritterManager.instance.getCritter(bag.getString(ATT.net_chrId))
    if (!enemy) return
    SelfControl.getInstance().stopAutoMove()
    SelfControl.getInstance().doCritterClick(enemy, false)
  }

  handleEnterMap(): void {
    const map = here()
    if (map) this.hangupPoints = map.hangupPoints && [...map.hangupPoints]
  }

  /** The nearest one of the tour, which begins anew after the last. */
  getNextHangupPos(): [CellPair] | null {
    const { self } = GameAPI
    if (!self || !this.hangupPoints) return null
    if (!this.hangupPoints.length) this.hangupPoints = [...(here()?.hangupPoints ?? [])]
    const distance = ([x, y]: CellPair) => (x - self.logicX) ** 2 + (y - self.logicY) ** 2
    let next: CellPair | undefined
    for (const point of this.hangupPoints) if (!next || distance(point) < distance(next)) next = point
    if (!next) return null
    this.hangupPoints.splice(this.hangupPoints.indexOf(next), 1)
    return [next]
  }

  /** Nobody is near: on to where more may be. */
  static doRandomWalk(): void {
    const { self } = GameAPI
    // what one hunts will be back where it lives
    if (!self || hunt.prey || here()?.allMapGuaji !== 1) return
    const [next] = AIManager.getInstance().getNextHangupPos() ?? []
    if (!next || (next[0] === self.logicX && next[1] === self.logicY)) return
    const command = { cmd: 'autofight' }
    SelfControl.getInstance().startAutoMove(
      GameAPI.curMapId,
      next[0],
      next[1],
      MOVE_TYPE.move_to_pos,
      command,
    )
  }
}
