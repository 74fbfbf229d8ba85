import type { DailyGoal, DailyReward } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { CmdUtils } from '../../core/CmdUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { MyUtils } from '../../core/MyUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { KeptOrder } from '../../ui/widgets/KeptOrder'
import { RewardCell } from '../pages/RewardRow'
import { activeness } from './activeness'
import { GoalReward, type GoalRewardRow, type GoalRow } from './tables'

/** The number of points that fills the bar. */
const MAX_POINTS = 100

interface Goal {
  row: GoalRow
  /** How often the player has done it today. */
  done: number
}
interface Prize {
  row: GoalRewardRow
  status: GoalReward
  claim(): void
}

class GoalLine extends Row<Goal> {
  readonly txt_name = this.label('txt_name')
  readonly txt_pro = this.label('txt_pro')
  readonly txt_hyd = this.label('txt_hyd')
  readonly btnGo = this.button('btnGo', () => {
    UIManager.instance?.closePanel(PANEL_ID.MijiPanel)
    CmdUtils.doCmd(this.data.row.cmd.split(','))
  })
  readonly finished = this.child('finished')

  show({ row, done }: Goal): void {
    const isDone = done >= row.count
    this.txt_name.text = row.desc
    this.txt_pro.text = `${done}/${MyUtils.formatNum2(row.count)}`
    this.txt_hyd.text = row.reward
    this.mark('done', isDone)
    this.finished.active = isDone
    this.btnGo.node.active = !isDone && row.cmd !== ''
  }
}

class PrizeLine extends Row<Prize> {
  readonly txt_hyd = this.label('txt_hyd')
  readonly rewardBox = this.list('rewardBox', RewardCell)
  readonly btnGet = this.button('btnGet', () => this.data.claim())
  readonly txt_status = this.child('txt_status')
  readonly txt_finish = this.child('txt_finish')

  show({ row, status }: Prize): void {
    this.txt_hyd.text = row.score
    this.rewardBox.data = row.itemId
    this.btnGet.node.active = status === GoalReward.WAITS
    this.txt_status.active = status === GoalReward.NOT_REACHED
    this.txt_finish.active = status === GoalReward.CLAIMED
  }
}

/** The number by which a prize is sorted when the page opens: claimable ones first, claimed ones last. */
const firstPositionOf = ({ status }: Prize): number => (status === GoalReward.WAITS ? -1 : status)

/** The page of the daily goals (每日目标), their points, and the prizes for these points. */
export default class MubiaoView extends UIBase {
  readonly txt_hyd = this.label('txt_hyd')
  readonly bar = this.progress('bar')
  /** The next prize: the points that are missing for it, and its first item. */
  readonly img1 = this.child('img1')
  readonly txt_cha = this.label('img1/txt_cha')
  readonly cell = this.part('img1/cell', ItemCell)
  readonly goals = this.list('goals', GoalLine)
  readonly prizes = this.list('rewardList', PrizeLine)
  /** The prizes from the server's last answer. */
  rewardList: Prize[] = []
  readonly #goalOrder = new KeptOrder()
  readonly #prizeOrder = new KeptOrder()

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.attr_huoyuedu in changes && this.node.running) this.draw()
    })
  }

  override refresh(): void {
    this.#goalOrder.reset()
    this.#prizeOrder.reset()
    super.refresh()
  }
  override draw(): void {
    this.request(ProtoId.C_772, null, reply => this.#showGoals(reply.list))
    this.request(ProtoId.C_773, null, reply => this.#showPrizes(reply.list))
  }

  get #points(): number {
    return GameAPI.numberOf(ATT.attr_huoyuedu)
  }

  #showGoals(list: readonly DailyGoal[]): void {
    this.txt_hyd.text = this.#points
    this.bar.show(this.#points, MAX_POINTS)
    const goals = list.flatMap(({ id, done }) => {
      const row = DataManager.getData('HuoyueduCfg', id)
      return row ? { row, done } : []
    })
    // goals that give no more points today move to the end
    const isUsedUp = ({ row, done }: Goal) => done >= row.maxCount
    const order = (goal: Goal) => this.#goalOrder.positionOf(goal.row.id, isUsedUp(goal) ? 1 : 0)
    this.goals.data = goals.sort((a, b) => order(a) - order(b) || a.row.index - b.row.index)
  }

  #showPrizes(list: readonly DailyReward[]): void {
    this.rewardList = list.flatMap(({ id, status }) => {
      const row = DataManager.getData('HuoyueduRewardCfg', id)
      return row ? { row, status, claim: () => this.#claim(id) } : []
    })
    this.#drawPrizes()
  }
  #drawPrizes(): void {
    const order = (prize: Prize) => this.#prizeOrder.positionOf(prize.row.id, firstPositionOf(prize))
    this.rewardList.sort((a, b) => order(a) - order(b) || a.row.id - b.row.id)
    this.prizes.data = [...this.rewardList]
    const next = this.rewardList.find(({ status }) => status === GoalReward.NOT_REACHED)?.row
    const missingPoints = next ? next.score - this.#points : 0
    this.img1.active = missingPoints > 0
    const [item, count] = next?.itemId[0] ?? []
    if (missingPoints <= 0 || !item) return
    this.txt_cha.text = missingPoints
    this.cell.init({ id: item, count: Number(count) })
  }

  #claim(id: number): void {
    NetAPI.sendMsgCallBack(ProtoId.C_771, { id }, (_reply, result) => {
      if (result !== 0) return
      const prize = this.rewardList.find(({ row }) => row.id === id)
      if (prize) prize.status = GoalReward.CLAIMED
      if (this.isValid) this.#drawPrizes()
      activeness.refreshHuoyuedu()
    })
  }
}
