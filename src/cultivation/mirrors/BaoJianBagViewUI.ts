import type { Amount } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { COLOR_CONST } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import type { Node } from '../../engine/Node'
import { mark } from '../../engine/page/PageSkin'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { ItemIndex } from '../../items/things/ItemConst'
import { getItemInfo, getRealItems } from '../../items/things/queries'
import type { ShownItem } from '../../items/things/stock'
import GoodsCostComp from '../../ui/costs/GoodsCostComp'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { checkSMBaoKuJackPot, checkSMBaoKuTiQu, constant } from './mirrors'

/** A row of `LangCfg`. */
const RULES = 41
const SECOND = 1000

class ThingRow extends Row<ShownItem | undefined> {
  readonly item = this.part('item', ItemCell)
  show(thing: ShownItem | undefined): void {
    this.item.init(thing, { doubleAble: false })
  }
}

/** How the server names a thing that is lacking; a full treasury is another matter. */
const LACKS = -1

/** Looks into the treasury, and tells what was found there, or that tickets are lacking. */
export function explore(count: 1 | 10, found: (items: Amount[]) => void, lacks?: () => void): void {
  NetAPI.sendMsgCallBack(ProtoId.C_342, { count }, (reply, result) => {
    if (result === 0 && reply) found(reply.items)
    else if (result === LACKS) lacks?.()
  })
}

/** The treasury: what was found there lies here until it is taken out. */
export default class BaoJianBagView extends UIBase {
  readonly listBag = this.list('listBag', ThingRow)
  readonly txtBagNums = this.label('txtBagNums')
  readonly btnGet = this.button('btnGet', () => NetAPI.sendMsg(ProtoId.C_343))
  readonly listRewardShow = this.list('listRewardShow', ThingRow)
  readonly txtTimes = this.label('txtTimes')
  readonly downTime = this.part('downTime', TimerComp)
  readonly costOne = this.part('costOne', GoodsCostComp)
  readonly costTen = this.part('costTen', GoodsCostComp)
  readonly btnOne = this.button('btnOne', () => this.#explore(1))
  readonly btnTen = this.button('btnTen', () => this.#explore(10))
  readonly btnWenhao = this.button('btnWenhao', () => PopManager.openRule(DataAPI.getLang(RULES)))

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ITEM_CHANGE, () => this.node.running && this.#showBag())
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.baoJianFreeTime in changes || ATT.baoJianCount in changes) this.#showCounters()
    })
  }
  override draw(): void {
    this.listRewardShow.data = constant('rewards')
      .split(',')
      .map(id => ({ id, count: 1 }))
    this.costOne.init([[constant('costItem'), 1]])
    this.costTen.init([[constant('costItem'), 10]])
    this.#showBag()
    this.#showCounters()
  }

  #showBag(): void {
    const size = Number(constant('bagMaxNums'))
    const slots = Array.from({ length: size }, (_, slot) => getItemInfo(slot, ItemIndex.baoJianBag))
    this.listBag.data = slots
    this.txtBagNums.text = `容量：${getRealItems(ItemIndex.baoJianBag).length}/${size}`
    const lit: [Node, boolean][] = [
      [this.btnOne.node, this.#wait <= 0 || checkSMBaoKuJackPot(1)],
      [this.btnTen.node, checkSMBaoKuJackPot(10)],
      [this.btnGet.node, checkSMBaoKuTiQu()],
    ]
    for (const [button, isDue] of lit) mark(button, 'news', isDue)
  }

  /** Seconds until a look is free again. */
  get #wait(): number {
    const from = GameAPI.numberOf(ATT.baoJianFreeTime)
    return from - Math.floor(ServerTimeUtils.getSvrTime() / SECOND)
  }
  #showCounters(): void {
    this.txtTimes.text = GameAPI.numberOf(ATT.baoJianCount)
    const wait = this.#wait
    this.costOne.node.active = wait > 0
    this.downTime.lbTime.node.active = true
    this.#paint(wait > 0 ? COLOR_CONST.RED : COLOR_CONST.GREEN)
    // as it ends the price goes, too
    const ended = () => wait > 0 && this.#showCounters()
    this.downTime.init({ text: '{0}后可免费探索一次', endText: '免费探索', onEnd: ended })
    this.downTime.countDown(wait * SECOND)
    this.#showBag()
  }
  #paint(color: string): void {
    this.label('downTime').color = color
  }

  /** Without tickets the way to get them is shown: for ten looks at once, and for a single one when it isn't free. */
  #explore(count: 1 | 10): void {
    const help = () => checkSMBaoKuJackPot(count) || PopManager.openHelp(constant('costItem'))
    if (count === 10) help()
    explore(
      count,
      items => UIManager.instance?.showPanel(PANEL_ID.BaoJianGetRewardsPanel, { items }),
      count === 1 ? help : undefined,
    )
  }
}
