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
    this.txt_kill.text = standing.kills
  }
}

/** The panel in the great battle (巅峰之战) and in its audition. */
export default class KuaFuFiftyScoreTrack extends ScoreTrack {
  static override readonly className: string = 'KuaFuFiftyScoreTrack'

  protected readonly heading = '巅峰之战'
  readonly txt_goal = this.label('txt_goal')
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
    this.timer.init({ endText: '00:00', display: TimeDisplay.Display_3 })
  }

  protected drawStandings(): void {
    const standings = BattleManager.mapRankData
    if (!standings) return
    // in this battle, `redScore` has the player's kills
    const { dataMsg, rank, redScore: kills, score, time, lifeCount } = standings
    // only in the audition everybody revives without limit
    const isAudition = lifeCount < 0
    this.title.text = isAudition ? '巅峰海选' : this.heading
    this.txt_goal.text = isAudition ? goalOf(kills) : `积分最高者胜，可复活${lifeCount}次`
    if (dataMsg.length) this.rows.data = dataMsg
    this.timer.countDown(Math.max(0, time - ServerTimeUtils.getSvrTime()))
    const name = StringUtils.formatScrollStr(GameAPI.selfName)
    for (const [i, text] of [rank, name, kills, score].entries()) {
      const label = this.mine[i]
      if (label) label.text = text
    }
  }
}

/** The text about the kills that a player needs in the audition. */
function goalOf(kills: number): string {
  const needed = BattleManager.getBattleConstInt('auditions_kills')
  return kills < needed ? `击败对手晋级决赛 ${kills}/${needed}` : '已达标，留到结束即可晋级'
}
