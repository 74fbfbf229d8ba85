import './league.css'
import { ComponentBase } from '../../ui/panels/UIBase'
import type { BattleLvRow } from './tables'

/** Where the player stands in a league. */
export default class TierBox extends ComponentBase {
  static override readonly className: string = 'TierBox'

  readonly imgRank = this.sprite('imgRank')
  readonly imgLevel = this.sprite('imgLevel')
  readonly txtTier = this.label('txtTier')
  readonly stars = [0, 1, 2, 3, 4].map(i => this.sprite(`stars/star${i}`))
  readonly txtScore = this.label('txtScore')
  readonly bar = this.progress('bar')

  show(tier: BattleLvRow | undefined, score: number): void {
    if (!tier) return
    const most = tier.next ? tier.score : score
    this.imgRank.frame = `battle_lv${tier.rank}`
    this.imgLevel.frame = `battle_num${tier.level}`
    this.txtTier.text = tier.name
    for (const [i, star] of this.stars.entries()) {
      star.frame = 'star_1'
      star.node.active = i < tier.star
    }
    this.txtScore.text = `${score}/${most}`
    this.bar.value = most > 0 ? Math.min(1, score / most) : 1
  }
}
