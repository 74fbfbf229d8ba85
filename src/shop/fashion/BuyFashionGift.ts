import Milestones, { type Milestone } from '../../activities/pages/Milestones'
import { OfferPage } from '../../activities/pages/OfferPage'
import type { SubActiveRow } from '../../activities/tables'
import { DataManager } from '../../config/DataManager'
import { ItemManager } from '../../items/things/ItemManager'
import AttrBaseComp from '../../ui/costs/AttrBaseComp'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import './fashion.css'

/** The page of an activity that sells fashions, with a title for buying enough of them. */
export default class BuyFashionGift extends OfferPage {
  readonly bonus = this.child('bonus')
  readonly fashionEffect = this.part('bonus/fashionEffect', EffectUIComp)
  readonly attrBaseComp = this.part('bonus/attrBaseComp', AttrBaseComp)
  readonly timesRewards = this.part('bonus/timesRewards', Milestones)

  protected override milestoneOf(row: SubActiveRow): Milestone {
    const milestone = super.milestoneOf(row)
    return { ...milestone, text: `已购买：${this.bonusProgress}/${milestone.target}` }
  }
  protected override drawBonuses(rows: readonly SubActiveRow[]): void {
    const [reward] = rows
    this.bonus.active = reward !== undefined
    if (!reward) return
    // the reward is an item whose use gives the title
    const item = ItemManager.getCfgById(reward.awardMagicPars?.[0]?.[0] ?? '')
    const [titleId = ''] = (item && 'useAttrPars' in item && item.useAttrPars) || []
    const title = DataManager.getData('TitleCfg', String(titleId))
    if (title?.resId) this.fashionEffect.play(title.resId)
    this.attrBaseComp.init(title?.magic ?? null, title?.magicPars ?? null)
    this.timesRewards.show([this.milestoneOf(reward)], this.bonusProgress)
  }
}
