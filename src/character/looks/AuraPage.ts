import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { type Aura, standing } from './auras'
import { LookLadder, type TierLook } from './LookLadder'

/** A page that raises the halo (光环) or the footprints (足迹) of the player's figure. */
export abstract class AuraPage extends LookLadder {
  protected abstract readonly aura: Aura
  protected abstract lookOf(tier: number): Omit<TierLook, 'name'>

  protected get events() {
    return this.aura.events
  }
  protected standing() {
    return standing(this.aura)
  }
  protected looks() {
    const tiers = Math.max(...rows(this.aura.table).map(({ level }) => level))
    return Array.from({ length: tiers }, (_, i) => ({
      name: this.aura.ofTier(i + 1)?.name ?? '',
      ...this.lookOf(i + 1),
    }))
  }
  protected isWorn(tier: number): boolean {
    return GameAPI.numberOf(this.aura.chosen) === tier
  }
}
