import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { COLOR_CONST } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { UIPanel } from '../../ui/panels/UIPanel'

type Thing = Message<'GemTowerZhuanPanInfo'>['list'][number]

/** Rounds of the light before it stops at the prize. */
const ROUNDS = 2
/** Seconds for which the light stays on each prize. */
const STEP_SECONDS = 0.07

class Prize extends Row<Thing> {
  readonly cell = this.part('cell', ItemCell)
  show({ id, count }: Thing): void {
    this.cell.init({ id, count })
  }
  light(on: boolean): void {
    this.mark('lit', on)
  }
}

/** The wheel of fortune on the fiftieth floor of the gem tower. */
export default class BaoShiTaZhuanPanPanel extends UIPanel {
  static override readonly className: string = 'BaoShiTaZhuanPanPanel'

  readonly prizes = this.list('prizes', Prize)
  readonly iconMoney = this.child('iconMoney')
  readonly txtCost = this.label('txtCost')
  readonly txtCount = this.label('txtCount')
  readonly btnTurn = this.button('btnTurn', () => this.#turn())
  #timer = 0

  override draw(): void {
    this.request(ProtoId.C_167, undefined, state => {
      const { count, price, list } = state
      // only the first time: the prizes are the same for all turns
      if (this.prizes.data.length !== list.length) this.prizes.data = list
      this.txtCount.text = count
      // below 0: no turns are left today
      this.txtCost.text = price < 0 ? '明日再来' : price || '免费'
      this.txtCost.color = price <= GameAPI.me.allGold ? COLOR_CONST.GREEN : COLOR_CONST.RED
      this.iconMoney.active = price > 0
      this.btnTurn.interactable = price >= 0
    })
  }

  #turn(): void {
    if (this.#timer) return
    this.btnTurn.interactable = false
    NetAPI.sendMsgCallBack(ProtoId.C_168, undefined, (prize, result) => {
      if (!this.isValid) return
      if (result === 0 && prize) this.#runTo(prize.index)
      else this.btnTurn.interactable = true
    })
  }
  #runTo(index: number): void {
    const { length } = this.prizes.data
    const start = ServerTimeUtils.clientTime
    const last = ROUNDS * length + index
    this.#timer = TimeManager.doLoop(() => {
      // by the clock, so that slow devices skip prizes instead of taking longer
      const step = Math.min(last, Math.floor((ServerTimeUtils.clientTime - start) / 1000 / STEP_SECONDS))
      this.#light(step % length)
      if (step < last) return
      this.#stop()
      this.draw()
    }, STEP_SECONDS)
  }
  #light(index: number): void {
    for (const [i, node] of this.prizes.listContent.entries()) node.getComponent(Prize)?.light(i === index)
  }
  #stop(): void {
    TimeManager.clearTimer(this.#timer)
    this.#timer = 0
  }
  override onDestroy(): void {
    super.onDestroy()
    this.#stop()
  }
}
