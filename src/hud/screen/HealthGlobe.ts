import { ATT } from '../../config/ATT'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { FlyNumComp, Hurt_Font } from '../../ui/notices/FlyNumComp'
import { ComponentBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'

/** The height of the blood in an empty and in a full globe. */
const HPNODE_MIN_Y = -125
const HPNODE_MAX_Y = 12
/** The share of health below which the globe warns the player. */
const LOW = 0.3
/** The smallest gain of health that is shown as a number. */
const GAIN = 100
/** The least ms between two such numbers. */
const PAUSE = 200

/** The player's health, shown as a glass globe that fills and empties. */
export default class HealthGlobe extends ComponentBase {
  static override readonly className: string = 'HealthGlobe'

  readonly hpNode = this.child('hpNode')
  /** The time of the last number, in ms. */
  lastHpTime = 0
  /** The displayed share of health; -1 before the first frame. */
  #share = -1

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, changes => {
      const health = changes[ATT.net_hp]
      if (health) this.#showGain(Number(health.newValue) - Number(health.oldValue))
    })
    this.update()
  }

  /** Updates the globe. Health changes in many ways, so it is compared in each frame. */
  override update(): void {
    const hp = GameAPI.numberOf(ATT.net_hp)
    const share = Math.min(1, Math.max(0, hp / (Number(GameAPI.getPlayerValue(ATT.net_maxhp)) || 1)))
    if (share === this.#share) return
    this.#share = share
    this.hpNode.y = HPNODE_MIN_Y + (HPNODE_MAX_Y - HPNODE_MIN_Y) * share
    this.mark('low', share < LOW)
  }

  #showGain(gain: number): void {
    // the gain is NaN while the former value is unknown
    if (Number.isNaN(gain) || gain < GAIN) return
    // the number would cover an open window
    if (UIManager.instance?.isBusy) return
    const now = ServerTimeUtils.clientTime
    FlyNumComp.playText(this, Hurt_Font.xixue, `+${gain}`, now - this.lastHpTime < PAUSE ? PAUSE : 0)
    this.lastHpTime = now
  }
}
