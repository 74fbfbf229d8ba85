import { ATT } from '../../config/ATT'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import type { Progress } from '../../engine/page/Progress'
import { ComponentBase } from '../../ui/panels/UIBase'
import type { SelfData } from '../../world/player/SelfData'

const positiveValueOf = (att: ATT): number => Math.max(0, GameAPI.numberOf(att))

/** A bar for health or mana. These change in many ways, so the values are compared in each frame. */
class Gauge {
  // the displayed values; -1 before the first frame
  #value = -1
  #maximum = -1
  constructor(
    readonly bar: Progress,
    readonly current: ATT,
    readonly maximum: ATT,
  ) {}

  update(): void {
    const value = positiveValueOf(this.current)
    const maximum = positiveValueOf(this.maximum)
    if (value === this.#value && maximum === this.#maximum) return
    this.#value = value
    this.#maximum = maximum
    this.bar.show(value, maximum)
  }
}

/** Level and rebirths, which the desktop shows in front of the name. */
const rankOf = ({ level, zsLevel }: SelfData): string => `Lv.${level}${zsLevel > 0 ? `(${zsLevel}转)` : ''} `

/** The player's face, name, level, health and mana. */
export default class PlayerHead extends ComponentBase {
  static override readonly className: string = 'PlayerHead'

  readonly face = this.sprite('face')
  readonly level = this.label('level')
  readonly name = this.label('name')
  readonly hp = new Gauge(this.progress('hp'), ATT.net_hp, ATT.net_maxhp)
  readonly mp = new Gauge(this.progress('mp'), ATT.net_mp, ATT.net_maxmp)

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.NAME_CHANGE, this.refresh, this)
    events.addEvent(EventType.LEVEL_CHANGE, this.refresh, this)
    events.addEvent(EventType.ATTR_CHANGE, changes => ATT.net_zslevel in changes && this.refresh())
    this.refresh()
  }

  refresh(): void {
    const { me } = GameAPI
    this.face.frame = `head_${me.job}_${me.gender}`
    this.level.text = me.level
    this.name.text = ConfigAPI.isMobile ? me.realName : `${rankOf(me)}${me.realName}`
  }

  override update(): void {
    this.hp.update()
    this.mp.update()
  }
}
