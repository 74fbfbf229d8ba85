import { PlanPage, type TierState } from './PlanPage'
import PlanTier from './PlanTier'
import { investmentsOfGods } from './planKinds'

/** The page of a plan whose tiers have several rewards, in one column. */
export default class FeiShengTouZiView extends PlanPage {
  protected readonly kind = investmentsOfGods
  readonly tiers = this.list('tiers', PlanTier)

  protected drawTiers(tiers: readonly TierState[]): void {
    this.tiers.data = tiers.map(tier =>
      this.tierOf(tier, { text: tier.row.condMagicPars ?? '', rewards: tier.row.awardMagicPars }),
    )
  }
}
