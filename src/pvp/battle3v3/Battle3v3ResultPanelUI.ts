import type { Message } from '../../../protocol/codec'
import { RewardCell } from '../../activities/pages/RewardRow'
import { DataManager } from '../../config/DataManager'
import { TimeDisplay } from '../../core/DateUtils'
import { GameUtils } from '../../core/GameUtils'
import { Row } from '../../engine/page/View'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TimerComp } from '../../ui/widgets/TimerComp'
import BattleManager from '../battle/BattleManager'
import { scores } from './camps'

type Outcome = Message<'WenDingSettlePanelResponse'>

interface Line {
  fighter: Outcome['dataMsg'][number]
  isOwn: boolean
  isWon: boolean
  /** The player's own server, which is shown for fighters without one. */
  ownServer: string
}
/** The `winCamp` of a fight without a winner. */
const DRAW = 0
const [WON, LOST] = ['battle_3v3_sheng', 'battle_3v3_bai']
/** Ms until the window closes itself. */
const SHOWN_MS = 10_000

/** The name of a server in a text like "s1_name". */
const serverOf = (label: string): string => label.split('_')[1] ?? label

class FighterRow extends Row<Line> {
  readonly txtName = this.label('txtName')
  readonly txtTier = this.label('txtTier')
  readonly txtServer = this.label('txtServer')
  readonly txtKill = this.label('txtKill')
  readonly things = this.list('things', RewardCell)
  /** The note in place of the prize for a fighter who left early. */
  readonly imgResult = this.child('imgResult')

  show({ fighter, isOwn, isWon, ownServer }: Line): void {
    const { name, server, tier, kills, hasLeft } = fighter
    const { rank, level } = DataManager.getData('Battle3v3LvCfg', tier) ?? {}
    const prize = DataManager.getData('Battle3v3RewardCfg', `${rank}_${level}`)
    this.txtName.text = GameUtils.getRealName2(name)
    this.txtTier.text = BattleManager.getBattle3v3RankName(tier)
    this.txtServer.text = serverOf(server) || ownServer
    this.txtKill.text = kills
    this.imgResult.active = hasLeft === 1
    this.things.node.active = hasLeft !== 1
    this.things.data = [...((isWon ? prize?.successRewards2 : prize?.failRewards12) ?? [])]
    this.mark('own', isOwn)
  }
}

/** The result of a fight of three against three. */
export default class Battle3v3ResultPanel extends UIPanel {
  static override readonly className: string = 'Battle3v3ResultPanel'

  readonly imgBlue = this.sprite('imgBlue')
  readonly imgRed = this.sprite('imgRed')
  readonly txtBlue = this.digits('txtBlue')
  readonly txtRed = this.digits('txtRed')
  readonly rows = this.list('list', FighterRow)
  readonly btnExit = this.button('btnExit', () => this.closeSelf())
  readonly timer = this.part('btnExit/txt', TimerComp)

  override refresh(outcome?: Outcome): void {
    if (!outcome) return
    for (const panel of [PANEL_ID.RelivePanel, PANEL_ID.KuaFu3v3TopTrack])
      UIManager.instance?.closePanel(panel)
    const { camp, winCamp, dataMsg } = outcome
    // the player's side is always shown as the blue one; a draw counts as lost for both
    const isDrawn = winCamp === DRAW
    this.imgBlue.frame = !isDrawn && winCamp === camp ? WON : LOST
    this.imgRed.frame = !isDrawn && winCamp !== camp ? WON : LOST
    const [own, others] = scores(dataMsg, camp)
    this.txtBlue.text = own
    this.txtRed.text = others

    const isOwn = (fighter: Line['fighter']) => fighter.camp === camp
    // first the player's own side, and on each side those with the most kills
    const order = [...dataMsg].sort((a, b) => Number(isOwn(b)) - Number(isOwn(a)) || b.kills - a.kills)
    const ownServer = serverOf(BattleManager.lineOf(dataMsg)?.server ?? '')
    this.rows.data = order.map(fighter => ({
      fighter,
      isOwn: isOwn(fighter),
      isWon: !isDrawn && fighter.camp === winCamp,
      ownServer,
    }))
    this.timer.init({
      text: '退出({0})',
      endText: '退出',
      display: TimeDisplay.Display_12,
      onEnd: () => this.closeSelf(),
    })
    this.timer.countDown(SHOWN_MS)
  }
}
