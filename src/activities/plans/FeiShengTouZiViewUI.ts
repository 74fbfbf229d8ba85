import { vereDiInvestments } from './books'
import { PlanPage, type TierState } from './PlanPage'
import PlanTier from './PlanTier'

/** All rewards of each tier, one below the other. */
export default class FeiShengTouZiView extends PlanPage {
  protected readonly book = vereDiInvestments
  readonly tiers = this.list('tiers', PlanTier)

  protected drawTiers(tiers: readonly TierState[]): void {
    this.tiers.data = tiers.map(tier =>
      this.tierOf(tier, tier.row.condMagicPars ?? '', tier.row.awardMagicPars),
    )
  }
}
