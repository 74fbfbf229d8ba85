import { ACTIVE_STATUS, COLOR_CONST } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { Row } from '../../engine/page/View'
import { RewardCell } from '../pages/RewardRow'
import type { SubActiveRow } from '../tables'

/** The data of a row with a repayment. */
export interface Tier {
  /** What the player must do for the repayment. */
  text: string
  rewards: SubActiveRow['awardMagicPars']
  /** An `ACTIVE_STATUS`. */
  status: number
  /** Whether the player has bought the plan. */
  isBought: boolean
  claim(): void
}

const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS

/** A row with a repayment of a plan. */
export default class PlanTier extends Row<Tier> {
  readonly desc = this.rich('desc')
  readonly rewards = this.list('rewards', RewardCell)
  readonly btnGet = this.button('btnGet', () => this.data.claim())
  readonly received = this.child('received')

  show({ text, rewards = [], status, isBought }: Tier): void {
    this.desc.text = HtmlUtils.setColor(text, COLOR_CONST.DEFAULT_MAIN)
    this.rewards.data = rewards
    const isClaimed = isBought && status === Active_HasGet
    const isReady = isBought && status === Active_CanGet
    this.received.active = isClaimed
    this.btnGet.node.active = !isClaimed
    this.btnGet.text = isBought && status === Active_NotGet ? '条件不足' : '领取'
    // before the purchase a click says that the plan must be bought
    this.btnGet.interactable = !isBought || isReady
    this.btnGet.mark('later', !isBought)
    this.btnGet.mark('news', isReady)
    this.mark('ready', isReady)
    this.mark('claimed', isClaimed)
  }
}
