import { RewardCell } from '../../activities/pages/RewardRow'
import BattleManager from './BattleManager'
import { StandingsPanel, sideColor } from './StandingsPanel'

const WON = 1

/** The result of a battle of ten against ten, with the player's prizes. */
export default class BattleTenPlayersScoreView extends StandingsPanel {
  static override readonly className: string = 'BattleTenPlayersScoreView'

  protected readonly closeDelayKey = 'zhuWangPkShowTime'
  readonly txt_result = this.label('txt_result')
  readonly caption = this.child('caption')
  readonly things = this.list('things', RewardCell)

  override draw(): void {
    const { result = 0, isDrawn = 0, dataMsg = [], items = [] } = BattleManager.settingData ?? {}
    const notWon = isDrawn ? '平 局' : '失 败'
    this.txt_result.text = result === WON ? '胜 利' : notWon
    this.lines.data = dataMsg.map(standing => ({ standing, color: sideColor(standing.side) }))
    this.caption.active = items.length > 0
    this.things.data = items.map(({ id, count }) => [id, count] as const)
  }
}
