import type { EyePlayer } from '../../../protocol/codec'
import { UIBase } from '../../ui/panels/UIBase'
import { Champion } from './Champion'
import { LeagueRow, type Ranked } from './rows'

const NONE = '无'

interface Ranking {
  rows: Ranked[]
  /** The figures of the first three players, each with the name that is shown. */
  best: readonly (readonly [EyePlayer, string])[]
  /** The player's own place; 0 for none. */
  place: number
  tier: string
}

/** The page with the ranking of a league. */
export abstract class RankingView extends UIBase {
  readonly first = [1, 2, 3].map(place => this.part(`body/top/player_${place}`, Champion))
  readonly rows = this.list('body/list', LeagueRow)
  readonly txtOwn = this.label('body/txtOwn')
  readonly txtTier = this.label('body/txtTier')
  /** The word for tiers in that league. */
  protected abstract readonly caption: string
  /** Whether the figures of the first three also wear hat and shield. */
  protected readonly showsSpecialGear: boolean = false

  override onLoad(): void {
    super.onLoad()
    this.label('body/caption').text = this.caption
  }

  protected show({ rows, best, place, tier }: Ranking): void {
    this.rows.data = rows
    this.txtOwn.text = `我的排名：${place || NONE}`
    this.txtTier.text = `${this.caption}：${place ? tier : NONE}`
    for (const [i, champion] of this.first.entries())
      champion.show(best[i]?.[0], best[i]?.[1] ?? '', this.showsSpecialGear)
  }
}
