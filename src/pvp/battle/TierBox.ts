import './league.css'
import { ComponentBase } from '../../ui/panels/UIBase'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import type { BattleLvRewardRow, BattleLvRow } from './tables'

/** The player's tier in a league, with its stars and the points towards the next one. */
export default class TierBox extends ComponentBase {
  static override readonly className: string = 'TierBox'

  readonly shine = this.part('shine', EffectUIComp)
  readonly imgRank = this.sprite('imgRank')
  readonly imgLevel = this.sprite('imgLevel')
  readonly txtTier = this.label('txtTier')
  readonly stars = [0, 1, 2, 3, 4].map(i => this.sprite(`stars/star${i}`))
  readonly txtScore = this.label('txtScore')
  readonly bar = this.progress('bar')

  override onLoad(): void {
    this.shine.isCentred = true
  }

  /** `prizes` is the row of the tier's prizes, which also names the effect behind its emblem. */
  show(tier: BattleLvRow | undefined, score: number, prizes: BattleLvRewardRow | undefined): void {
    if (!tier) return
    const { resId = 0 } = prizes ?? {}
    if (!resId) this.shine.stopPlay()
    else if (resId !== this.shine.effectId || !this.shine.isPlaying) this.shine.play(resId)
    // the highest tier leads to no other, so its bar is full
    const target = tier.next ? tier.score : score
    this.imgRank.frame = `battle_lv${tier.rank}`
    this.imgLevel.frame = `battle_num${tier.level}`
    this.txtTier.text = tier.name
    for (const [i, star] of this.stars.entries()) {
      star.frame = 'star_1'
      star.node.active = i < tier.star
    }
    this.txtScore.text = `${score}/${target}`
    this.bar.value = target > 0 ? Math.min(1, score / target) : 1
  }
}
