import { POINTS, readPoints } from '../../activities/offers/points'
import type { ActivityState } from '../../activities/pages/ActivityPage'
import type { Milestone } from '../../activities/pages/Milestones'
import type { Offer } from '../../activities/pages/OfferRow'
import type { SubActiveRow } from '../../activities/tables'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { GiftBagPage } from './GiftBagPage'

/** The page whose gift bags also give points (魔魄值), with rewards for the points of a day. */
export default class MoPoLiBaoView extends GiftBagPage {
  readonly #points = readPoints(DataManager.getData('HuoDongConstCfg', POINTS)?.value)

  /** No countdown: a text on the page says that the points are cleared every day. */
  protected override leftTime(): null {
    return null
  }
  /** Keeps the points that are shown if an answer lists no rewards. */
  protected override onState(state: ActivityState): void {
    if (state.list.length) super.onState(state)
  }

  protected override progressPerPurchase({ id }: SubActiveRow): number {
    return this.#points.get(id) ?? 0
  }
  protected override offerOf(row: SubActiveRow): Offer {
    const points = this.progressPerPurchase(row)
    const note = points ? HtmlUtils.setColor(`赠送${points}点魔魄值`, COLOR_CONST.GREEN) : ''
    const [mainItem] = row.awardMagicPars ?? []
    // the points take the place of the limit, and the page shows only the main item of each bag
    return { ...super.offerOf(row), limit: null, note, goods: mainItem && [mainItem] }
  }
  protected override milestoneOf(row: SubActiveRow): Milestone {
    const milestone = super.milestoneOf(row)
    const { target } = milestone
    return { ...milestone, text: `${Math.min(this.bonusProgress, target)}/${target}` }
  }
}
