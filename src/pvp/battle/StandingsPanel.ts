import './league.css'
import type { Message } from '../../../protocol/codec'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { StringUtils } from '../../core/StringUtils'
import { TimeManager } from '../../core/TimeManager'
import { Row } from '../../engine/page/View'
import { UIPanel } from '../../ui/panels/UIPanel'
import BattleManager from './BattleManager'

type Standing = Message<'ArenaStanding'>

/** The `side` of the blue players. The others are red. */
const BLUE_SIDE = 2
/** The colour of a side in a battle of ten against ten, the same as that of the names on the map. */
export const sideColor = (side: number): string => (side === BLUE_SIDE ? '#0b93ff' : '#ff0202')

export const isOwn = ({ name }: Standing): boolean => name === GameAPI.me.origanlName

interface Line {
  standing: Standing
  color: string
}

/** The line of a player in the standings. */
class LineRow extends Row<Line> {
  readonly labels = ['txt_rank', 'txt_name', 'txt_kill', 'txt_die', 'txt_score'].map(name => this.label(name))

  show({ standing, color }: Line): void {
    const name = StringUtils.formatScrollStr(GameUtils.getRealName(standing.name))
    const { score, kills, deaths, rank } = standing
    for (const [i, text] of [rank, name, kills, deaths, score].entries()) {
      const label = this.labels[i]
      if (!label) continue
      label.text = text
      label.color = color
    }
    this.mark('own', isOwn(standing))
  }
}

/** The window with the standings. When it shows a result, the button for closing it appears after a moment. */
export abstract class StandingsPanel extends UIPanel {
  readonly lines = this.list('list', LineRow)
  readonly btnCloseNode = this.child('btnClose')
  /** The id in `BattleConstCfg` of the seconds until the button for closing appears. */
  protected abstract readonly closeDelayKey: string
  #timer = 0

  /** With `hideCloseBtn` the window shows a result: its button for closing appears after `closeDelayKey`. */
  override refresh(params?: { hideCloseBtn?: boolean }): void {
    super.refresh()
    // scroll to the player's own place
    this.lines.reveal(this.lines.data.findIndex(({ standing }) => isOwn(standing)))
    TimeManager.clearTimer(this.#timer)
    this.btnCloseNode.active = !params?.hideCloseBtn
    if (!params?.hideCloseBtn) return
    const show = () => {
      if (this.isValid) this.btnCloseNode.active = true
    }
    this.#timer = TimeManager.doOnce(show, BattleManager.getBattleConstInt(this.closeDelayKey) || 1)
  }
}
