import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { LEVLE_FORMAT } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import GrowthBox, { STEP_FLASH, TIER_FLASH } from '../../cultivation/growth/GrowthBox'
import { UIPanel } from '../../ui/panels/UIPanel'

/** A new crown comes with every ten levels. */
const TIER = 10

/** The window of the crown (冠冕) above all titles, raised level by level. */
export default class LongmianPanel extends UIPanel {
  readonly box = this.part('box', GrowthBox)

  override onLoad(): void {
    super.onLoad()
    this.box.onStep = () => NetAPI.sendMsg(ProtoId.C_727)
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.LONGMIAN_LV_CHANGE, () => {
      this.draw()
      this.box.flash(this.#level % TIER === 1 ? TIER_FLASH : STEP_FLASH)
    })
    events.addEvent(EventType.ITEM_CHANGE, () => this.draw())
  }
  get #level(): number {
    return GameAPI.numberOf(ATT.longmian_lv)
  }

  override draw(): void {
    const level = this.#level
    // after the tenth star of a crown, all ten stay lit until the next level
    const litStars = level === 0 ? 0 : level % TIER || TIER
    const [now, next] = [
      DataManager.getData('LongMianCfg', level),
      DataManager.getData('LongMianCfg', level + 1),
    ]
    if (!now) return
    this.box.show({
      name: now.name,
      level: `${level}${LEVLE_FORMAT.JI}`,
      stars: litStars,
      now: level ? [now.magic, now.magicPars] : undefined,
      next: next && [next.magic, next.magicPars],
      costs: now.needItem ? [now.needItem] : [],
      step: level ? '升级' : '加冕',
    })
  }
}
