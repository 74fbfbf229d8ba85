import { ProtoId } from '../../../protocol/ids'
import { upgradeCardType } from '../../config/enums'
import { NetAPI } from '../../core/net/NetAPI'
import { offerUpgradeCard } from '../../cultivation/growth/upgradeCard'
import { AuraPage } from './AuraPage'
import { footprints } from './auras'
import type { Rung } from './LookLadder'

/** The page of the footprints (足迹) that a running player leaves behind. */
export default class ZuJiView extends AuraPage {
  protected readonly aura = footprints

  protected lookOf(tier: number) {
    return { look: {}, prints: footprints.ofTier(tier)?.res ?? 0 }
  }
  protected askStep(now: Rung): void {
    if (!offerUpgradeCard(upgradeCardType.ZuJi, now)) NetAPI.sendMsg(ProtoId.C_334)
  }
  /** Footprints can also be taken off. */
  protected askWear(tier: number): void {
    NetAPI.sendMsg(ProtoId.C_335, { tier: this.isWorn(tier) ? 0 : tier })
  }
}
