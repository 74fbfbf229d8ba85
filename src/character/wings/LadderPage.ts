import type { upgradeCardType } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { offerUpgradeCard } from '../../cultivation/growth/upgradeCard'
import type { Look } from '../../world/figures/RoleModelComp'
import { LookLadder, type Rung, type Standing } from '../looks/LookLadder'
import type { LadderRow } from './tables'
import { LookKind, type WornTrack } from './tracks'
import { WingAndFaBaoManager } from './WingAndFaBaoManager'

const rung = ({ type: tier, star, name, magic, magicPars, needItem = [] }: LadderRow): Rung => ({
  tier,
  star,
  name,
  costs: needItem,
  gives: [magic, magicPars],
})

/** A page that raises wings or fabao by stars and tiers. Each tier has its own look. */
export abstract class LadderPage extends LookLadder {
  protected abstract readonly track: WornTrack
  /** The upgrade cards for this track, which lift it to a fixed star at once. */
  protected abstract readonly card: upgradeCardType
  /** Sends the request for the next star, with the tier in which it is. */
  protected abstract sendStep(tier: number): void
  /** Sends the request to wear the look of a tier. */
  protected abstract sendLook(tier: number): void
  /** A tier's look on the player's figure. */
  protected abstract lookOf(res: number): Look

  protected get events() {
    return this.track.events
  }
  protected standing(): Standing {
    const { isAwake, row, next } = WingAndFaBaoManager.position(this.track)
    return { isAwake, now: row && rung(row), next: next && rung(next) }
  }
  protected looks() {
    const names = new Map(rows(this.track.ladder).map(({ type, name }) => [type, name]))
    return rows(this.track.looks).map(({ res }, i) => ({
      name: names.get(i + 1) ?? '',
      look: this.lookOf(res),
    }))
  }
  protected isWorn(tier: number): boolean {
    const { lookKind, look } = this.track.at
    return GameAPI.me[lookKind] === LookKind.TIER && GameAPI.me[look] === tier
  }

  protected askStep(now: Rung, next: Rung): void {
    if (!offerUpgradeCard(this.card, now)) this.sendStep(next.tier)
  }
  /** Wings and fabao can't be taken off, only changed. */
  protected askWear(tier: number): void {
    if (!this.isWorn(tier)) this.sendLook(tier)
  }
}
