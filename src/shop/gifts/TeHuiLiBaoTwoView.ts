import type { SubActiveRow } from '../../activities/tables'
import { GiftBagPage } from './GiftBagPage'

/** The page of gift bags with a reward for every few that the player buys. */
export default class TeHuiLiBaoTwoView extends GiftBagPage {
  readonly txt_all_times = this.label('txt_all_times')

  protected override drawBonuses(rows: readonly SubActiveRow[]): void {
    super.drawBonuses(rows)
    this.txt_all_times.text = `${this.bonusProgress}次`
  }
}
