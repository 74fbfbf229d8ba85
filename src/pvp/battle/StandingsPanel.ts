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

/** The sides of ten against ten, as the names on the map have them. */
export const sideColor = (side: number): string => (side === 2 ? '#0b93ff' : '#ff0202')

export const isOwn = ({ name }: Standing): boolean => name === GameAPI.me.origanlName

interface Line {
  standing: Standing
  color: string
}

/** What a player has done on a battlefield. */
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

/** The standings. As the outcome of a fight it stays for a moment, so that nobody closes it unseen. */
export abstract class StandingsPanel extends UIPanel {
  readonly lines = this.list('list', LineRow)
  readonly btnCloseNode = this.child('btnClose')
  /** The constant that says how many seconds it stays. */
  protected abstract readonly stays: string
  #timer = 0

  override refresh(params?: { hideCloseBtn?: boolean }): void {
    super.refresh()
    // one looks for one's own place first
    this.lines.reveal(this.lines.data.findIndex(({ standing }) => isOwn(standing)))
    TimeManager.clearTimer(this.#timer)
    this.btnCloseNode.active = !params?.hideCloseBtn
    if (!params?.hideCloseBtn) return
    const show = () => {
      if (this.isValid) this.btnCloseNode.active = true
    }
    this.#timer = TimeManager.doOnce(show, BattleManager.getBattleConstInt(this.stays) || 1)
  }
}
