import Milestones from '../../activities/pages/Milestones'
import { OfferPage } from '../../activities/pages/OfferPage'
import type { SubActiveRow } from '../../activities/tables'

/** The base of pages that sell gift bags, with rewards below them for buying a number of bags. */
export abstract class GiftBagPage extends OfferPage {
  readonly timesRewards = this.part('timesRewards', Milestones)

  protected override drawBonuses(rows: readonly SubActiveRow[]): void {
    this.timesRewards.show(
      rows.map(row => this.milestoneOf(row)),
      this.bonusProgress,
    )
  }
}
