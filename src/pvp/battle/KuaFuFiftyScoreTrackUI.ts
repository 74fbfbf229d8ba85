import { TimeDisplay } from '../../core/DateUtils'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { StringUtils } from '../../core/StringUtils'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { TimerComp } from '../../ui/widgets/TimerComp'
import BattleManager from './BattleManager'
import { ScoreRow, ScoreTrack, type Standing } from './ScoreTrack'

class KillRow extends ScoreRow {
  readonly txt_kill = this.label('txt_kill')

  override show(standing: Standing): void {
    super.show(standing)
    this.txt_kill.text = standing.intValue4
  }
}

/** Fifty, each for himself. */
export default class KuaFuFiftyScoreTrack extends ScoreTrack {
  static override readonly className: string = 'KuaFuFiftyScoreTrack'

  protected readonly heading = '巅峰之战'
  readonly timer = this.part('timer', TimerComp)
  readonly rows = this.list('rows', KillRow)
  readonly mine = ['txt_rank', 'LabelHScroll/txt_name', 'txt_kill', 'txt_score'].map(name =>
    this.label(`mine/${name}`),
  )
  readonly btn_rank = this.button('btn_rank', () =>
    UIManager.instance?.showPanel(PANEL_ID.BattleTenPlayersRankView),
  )

  override onLoad(): void {
    super.onLoad()
    this.timer.init('{0}', '00:00', TimeDisplay.Display_3)
  }

  protected draw(): void {
    const standings = BattleManager.mapRankData
    if (!standings) return
    const { dataMsg, rank, redScore, score, time } = standings
    if (dataMsg.length) this.rows.data = dataMsg
    this.timer.startTimer(Math.max(0, time - ServerTimeUtils.getSvrTime()), -1)
    const name = StringUtils.formatScrollStr(GameAPI.selfData?.realName ?? '')
    for (const [i, text] of [rank, name, redScore, score].entries()) {
      const label = this.mine[i]
      if (label) label.text = text
    }
  }
}
