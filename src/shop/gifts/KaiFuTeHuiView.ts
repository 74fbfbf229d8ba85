import type { Milestone } from '../../activities/pages/Milestones'
import type { SubActiveRow } from '../../activities/tables'
import { GiftBagPage } from './GiftBagPage'

/** What a new server has at a good price, and one thing more for whoever buys enough of it. */
export default class KaiFuTeHuiView extends GiftBagPage {
  protected override milestoneOf(row: SubActiveRow): Milestone {
    const milestone = super.milestoneOf(row)
    return { ...milestone, text: `已购买：${this.bought}/${milestone.target}` }
  }
}
