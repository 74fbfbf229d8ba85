import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { Lang } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { getAllItemCountById } from '../../items/things/queries'
import { getItemName } from '../../items/things/rows'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIBase } from '../../ui/panels/UIBase'
import { ACCOUNT, parseItem } from './rules'

/** The page on which the red packets' money, or another item that the tables name, is exchanged for charms (灵符). */
export default class LingFuDuiHuanView extends UIBase {
  readonly txtCost = this.label('txtCost')
  readonly txtGain = this.label('txtGain')
  readonly txtTips = this.label('txtTips')
  readonly txtCount = this.rich('txtCount')
  readonly txtDesc = this.label('txtDesc')
  readonly btnDuiHuan = this.button('btnDuiHuan', () => this.#exchange())
  readonly #most = DataManager.getGlobalInt('duiHuanCount')
  readonly #cost = parseItem(DataManager.getGlobalPars('linfuduihuanItem'))
  readonly #gain = DataManager.getGlobalInt('linfuduihuanGet')

  override onLoad(): void {
    super.onLoad()
    const { id, count } = this.#cost
    const cost = id === ACCOUNT ? `${count / 100}元` : `${count}`
    this.txtCost.text = cost
    this.txtGain.text = `${this.#gain}`
    this.txtTips.text = `${cost}${getItemName(id)}=${this.#gain}灵符`
    this.txtDesc.text = Lang.lingfuduihuan_desc
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ITEM_CHANGE, changes => {
      if (!changes || id in changes) this.#showCost()
    })
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.redPacketGold in changes) this.#showCost()
    })
    events.addEvent(EventType.ZUANSHI_DUIHUAN, () => this.#showCount())
  }
  override draw(): void {
    this.#showCost()
    this.#showCount()
  }

  #showCost(): void {
    const { id, count } = this.#cost
    const owned = id === ACCOUNT ? GameAPI.numberOf(ATT.redPacketGold) : getAllItemCountById(id)
    this.txtTips.color = owned >= count ? COLOR_CONST.GREEN : COLOR_CONST.RED
  }
  get #used(): number {
    return GameAPI.me.duiHuanCount
  }
  #showCount(): void {
    const used = HtmlUtils.setColor(`${this.#used}`, COLOR_CONST.GREEN)
    this.txtCount.text = used + HtmlUtils.setColor(`/${this.#most}`, COLOR_CONST.DEFAULT_MAIN)
  }

  #exchange(): void {
    if (this.#most - this.#used > 0) NetAPI.sendMsg(ProtoId.C_306)
    else MsgManager.showErrorText('剩余兑换次数不足')
  }
}
