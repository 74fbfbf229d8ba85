import type { Milestone } from '../../activities/pages/Milestones'
import type { SubActiveRow } from '../../activities/tables'
import { ACTIVE_IDS, ACTIVE_STATUS } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GiftBagPage } from './GiftBagPage'

/** The page of bargains on a new server, with a reward for buying enough of them. */
export default class KaiFuTeHuiView extends GiftBagPage {
  protected override milestoneOf(row: SubActiveRow): Milestone {
    const milestone = super.milestoneOf(row)
    return { ...milestone, text: `已购买：${this.bonusProgress}/${milestone.target}` }
  }

  protected override onBought(row: SubActiveRow): void {
    super.onBought(row)
    // tells other features that the gift with a skill is sold out
    const isBought = this.statusOf(row) === ACTIVE_STATUS.Active_HasGet
    if (row.id === ACTIVE_IDS.Activity_KFTH_Skill_Gift && isBought)
      EventUtils.instance.emit(EventType.JINENG_GIFT_CHANGE)
  }
}
