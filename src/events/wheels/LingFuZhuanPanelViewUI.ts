import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ActivityPage } from '../../activities/pages/ActivityPage'
import { RECHARGE_PAGE } from '../../config/constants'
import { Lang } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { FAKE_ITEM } from '../../items/things/ItemConst'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'
import { updateDrawDot } from './drawDot'
import Wheel from './Wheel'

type WheelState = Message<'GoldTurntableResponse'>

/** The highest number of draws that a player can earn. */
const MAX_DRAWS = 100

/** The wheel for recharges (灵符转盘). The server sends its state after each recharge. */
export default class LingFuZhuanPanelView extends ActivityPage {
  readonly wheel = this.part('wheel', Wheel)
  readonly txtCount = this.label('txtCount')
  readonly txtDesc = this.rich('txtDesc')
  readonly txtMoneyDesc = this.rich('txtMoneyDesc')
  readonly btnRecharg = this.button('btnRecharg', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.ShopPanel, RECHARGE_PAGE),
  )
  readonly btnRule = this.button('btnRule', () =>
    PopManager.openRule(Lang.yyzhuanpan_title_2, Lang.yyzhuanpan_title_1),
  )
  readonly items = rows('LingFuZhuanPanCfg')
  /** The last state from the server. */
  reqData: WheelState | undefined

  override onLoad(): void {
    super.onLoad()
    this.wheel.seconds = 3
    this.wheel.onStart = () => this.#requestPrize()
    this.txtDesc.text = Lang.lingfu_zhuapan
    EventProxy.create(this.node).addEvent(ProtoId.S_238, (result, record) => {
      if (result === 0 && record) this.#show(record)
    })
  }

  override requestRes(): void {
    const { id } = this.data ?? {}
    if (id && this.node.running) NetAPI.sendMsg(ProtoId.C_238, { id })
  }
  protected drawRows(): void {}

  #show(record: WheelState): void {
    this.reqData = record
    // the prize stays secret until the hand has stopped
    if (this.wheel.isTurning) return
    const { count, list, receiveCount, gold } = record
    updateDrawDot(this.data?.id, count > 0)
    this.txtCount.text = list.length >= this.items.length ? '' : `剩余${count}次`
    this.txtMoneyDesc.text =
      receiveCount >= MAX_DRAWS ? '已领取完所有抽奖机会' : `再充值${gold}灵符<br/>即可获得1次抽奖机会`
    this.wheel.show(
      this.items.map(({ id, item: [itemId, itemCount], bindGold, isGrand = false }) => ({
        id: bindGold ? FAKE_ITEM.GOLD_BIND : itemId,
        count: bindGold || itemCount,
        isGrand,
        isWon: list.some(({ prize }) => prize === Number(id)),
      })),
    )
  }

  #requestPrize(): void {
    const { id } = this.data ?? {}
    const { reqData } = this
    if (!id || !reqData || reqData.count <= 0) {
      MsgManager.showErrorText('次数不足!')
      return
    }
    this.request(ProtoId.C_239, { id }, reply => {
      if (!this.node.running) return
      const cell = this.items.findIndex(row => Number(row.id) === reply.prize)
      this.txtCount.text = `剩余${reqData.count - 1}次`
      // the server answers with the new state
      this.wheel.turnTo(cell, () => NetAPI.sendMsg(ProtoId.C_240, { id }))
    })
  }
}
