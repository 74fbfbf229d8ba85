import type { SubActiveRow } from '../../tables'
import { RewardPage } from '../RewardPage'
import type { Reward } from '../RewardRow'

/**
 * Rewards for the level of the guild. Some are mailed: their `desc` has the condition and, after a "^", the text in
 * place of the button.
 */
export default class HangHuiFuliView extends RewardPage {
  override onLoad(): void {
    super.onLoad()
    this.requestOnAttributeChange()
  }
  protected override rewardOf(row: SubActiveRow): Reward {
    const [goalText = '', mailText] = (row.desc ?? '').split('^')
    return { ...super.rewardOf(row), goalText, mailText }
  }
  protected override progressOf(): null {
    return null
  }
}
