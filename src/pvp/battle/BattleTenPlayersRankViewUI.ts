import { COLOR_CONST } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import BattleManager from './BattleManager'
import { BattleMapType } from './kinds'
import { StandingsPanel, sideColor } from './StandingsPanel'

const { DEFAULT_MAIN, GREEN } = COLOR_CONST

/** How everybody stands on a battlefield, and how it ended for fifty. */
export default class BattleTenPlayersRankView extends StandingsPanel {
  static override readonly className: string = 'BattleTenPlayersRankView'

  protected readonly stays = 'zhuShenPkShowTime'
  readonly txt_desc = this.rich('txt_desc')

  override refresh(params?: { hideCloseBtn?: boolean }): void {
    super.refresh(params)
    const own = GameAPI.selfData?.origanlName
    const hasSides = GameAPI.curMapId === BattleMapType.Battle_10v10
    const standings = BattleManager.mapRankData?.dataMsg ?? []
    this.lines.data = standings.map(standing => {
      const side = sideColor(standing.intValue2)
      return { standing, color: hasSides ? side : standing.strValue === own ? GREEN : DEFAULT_MAIN }
    })
    // one looks for one's own place first
    this.lines.reveal(standings.findIndex(({ strValue }) => strValue === own))
    this.txt_desc.text = HtmlUtils.setColor(DataAPI.getLang(16), DEFAULT_MAIN)
  }
}
