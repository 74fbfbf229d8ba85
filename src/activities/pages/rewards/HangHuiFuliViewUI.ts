import type { SubActiveRow } from '../../tables'
import { RewardPage } from '../RewardPage'
import type { Reward } from '../RewardRow'

/** Rewards for the level of the guild. The texts of mailed ones have a note about that after a "^". */
export default class HangHuiFuliView extends RewardPage {
  override onLoad(): void {
    super.onLoad()
    this.askOnAttributes()
  }
  protected override rewardOf(row: SubActiveRow): Reward {
    const [goalText = '', mailText] = (row.desc ?? '').split('^')
    return { ...super.rewardOf(row), goalText, mailText }
  }
  protected override progressOf(): null {
    return null
  }
}
