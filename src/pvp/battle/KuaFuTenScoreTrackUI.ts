import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import BattleManager from './BattleManager'
import { ScoreRow, ScoreTrack } from './ScoreTrack'

/** The panel in a battle of ten against ten (诸王战场), with the players' scores. */
export default class KuaFuTenScoreTrack extends ScoreTrack {
  static override readonly className: string = 'KuaFuTenScoreTrack'

  protected readonly heading = '诸王战场'
  protected override readonly durationKey = 'game_time_10'
  readonly rows = this.list('rows', ScoreRow)
  readonly txt_rank = this.label('txt_rank')
  readonly txt_score = this.label('txt_score')
  readonly btn_rank = this.button('btn_rank', () =>
    UIManager.instance?.showPanel(PANEL_ID.BattleTenPlayersRankView),
  )

  protected drawStandings(): void {
    const { dataMsg = [], rank = 0, score = 0 } = BattleManager.mapRankData ?? {}
    if (dataMsg.length) this.rows.data = dataMsg
    this.txt_rank.text = rank
    this.txt_score.text = score
  }
}
