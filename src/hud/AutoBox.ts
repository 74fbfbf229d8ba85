import { SelfControl } from '../combat/SelfControl'
import { AUTO_STATE } from '../config/enums'
import { EventProxy } from '../core/EventProxy'
import { EventType } from '../core/EventType'
import { GameAPI } from '../core/GameAPI'
import { ComponentBase } from '../ui/UIBase'

/** Automatic fighting goes on: nothing leads the player elsewhere meanwhile. */
export const fightsOn = (): boolean =>
  GameAPI.selfData?.isAutoFighting === true && !SelfControl.getInstance().needAutoMove

/** The button by which a player hands the fight over, and takes it back. */
export function toggleAutoFight(): void {
  const control = SelfControl.getInstance()
  if (GameAPI.selfData?.isAutoFighting) control.stopMoveAndFight(false)
  else {
    control.stopAutoMove()
    control.startAutoFight(true)
  }
}

/** Says that the player walks or fights by itself, and writes it into the record. */
export class AutoBox extends ComponentBase {
  static override readonly className: string = 'AutoBox'

  readonly box = this.child('box')
  readonly move = this.child('box/move')
  readonly fight = this.child('box/fight')

  override onLoad(): void {
    super.onLoad()
    this.box.active = false
    EventProxy.create(this.node).addEvent(EventType.AUTO_ROAD, this.onAutoChange, this)
  }

  onAutoChange(state: AUTO_STATE): void {
    const { selfData } = GameAPI
    if (!selfData) return
    selfData.autoState = state
    switch (state) {
      case AUTO_STATE.autoMove:
        selfData.isAutoMoving = true
        this.#show('move')
        break
      case AUTO_STATE.autoFight:
        this.#show('fight')
        break
      case AUTO_STATE.autoMoveEnd:
        this.#show(fightsOn() ? 'fight' : null)
        break
      case AUTO_STATE.collectEnd:
        if (fightsOn()) this.#show('fight')
        break
      case AUTO_STATE.crossMove:
        this.box.active = true
        break
      default:
        this.box.active = false
    }
  }

  #show(what: 'move' | 'fight' | null): void {
    this.box.active = what !== null
    this.move.active = what === 'move'
    this.fight.active = what === 'fight'
  }
}
