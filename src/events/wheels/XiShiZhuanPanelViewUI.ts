import { ProtoId } from '../../../protocol/ids'
import { ActivityPage, type PageParams } from '../../activities/pages/ActivityPage'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { DataManager } from '../../config/DataManager'
import { COST_MONEY_TYPE } from '../../config/enums'
import { format, Lang } from '../../config/Lang'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Row } from '../../engine/page/View'
import { ItemManager } from '../../items/things/ItemManager'
import { PfManger } from '../../platform/channel/PfManger'
import ItemCostComp from '../../ui/costs/ItemCostComp'
import MoneyCostComp from '../../ui/costs/MoneyCostComp'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'
import { ToggleComp } from '../../ui/widgets/ToggleComp'
import { rareWheelWins } from './rareWheelWins'
import type { RareWheelRow } from './tables'
import Wheel from './Wheel'

/** The number of draws in a series, for which the hand doesn't turn. */
const SERIES_LENGTH = 50

/** The last day of the server with prizes that are replaced later. Those of the next day stay for ever. */
const LAST_TEMPORARY_DAY = 50
/** The id with which the page takes the drawn prize, whichever it is. */
const DRAWN_PRIZE = '0'

class LogLine extends Row<number> {
  readonly txtDesc = this.rich('txtDesc')
  show(prize: number): void {
    const [id = '', count = 1] = DataManager.getData('xishiTurntableCfg', prize)?.item ?? []
    this.txtDesc.text = format(Lang.xszp_gxhd, ItemManager.getItemRichName(`${id},${count}`))
  }
}

/** The wheel of rare prizes (稀世转盘), which change with the age of the server. */
export default class XiShiZhuanPanelView extends ActivityPage {
  readonly wheel = this.part('wheel', Wheel)
  readonly logList = this.list('logList', LogLine)
  /** The checkbox for a series, which has more than ten draws in spite of the name. */
  readonly toggleTenCount = this.part('toggleTenCount', ToggleComp)
  readonly itemCost = this.part('itemCost', ItemCostComp)
  readonly moneyCost = this.part('moneyCost', MoneyCostComp)
  readonly txtTimeLabel = this.label('txtTimeLabel')
  readonly txtOpenRank = this.rich('txtOpenRank')
  readonly btnRule = this.button('btnRule', () => PopManager.openRule(oddsText(), Lang.xiShiZhuanPanTitle))
  items: readonly RareWheelRow[] = []
  /** The number of remaining draws in the series. */
  tenCountLeft = 0
  /** Whether a draw or a series is running. */
  choujiang = false

  override onLoad(): void {
    super.onLoad()
    this.wheel.seconds = 3
    this.wheel.onStart = () => this.#start()
    // only this edition has series
    this.toggleTenCount.node.active = PfManger.isDrovan
    this.label('toggleTenCount/label').text = `抽取${SERIES_LENGTH}次`
    this.addClickEvent(this.txtOpenRank.node, () =>
      UIManager.instance?.showPanel(PANEL_ID.XiShiZhuanPanRankPanel, this.data),
    )
  }

  override refresh(params?: PageParams | null): void {
    this.choujiang = false
    super.refresh(params)
  }
  override draw(): void {
    super.draw()
    const day = ServerTimeUtils.getOpenServerDay()
    this.items = rows('xishiTurntableCfg').filter(({ group: [first, last] }) => first <= day && day <= last)
    this.wheel.show(
      this.items.map(({ item: [id, count], isGrand = false }) => ({ id: String(id), count, isGrand })),
    )
    // no draws on days without prizes
    this.wheel.isOpen = this.items.length > 0
    const rankDay = Number(DataManager.getData('xishiTurntableConstCfg', 'openRankDay')?.value)
    // the ranking begins with the last prizes, which stay for ever
    const isRanked = (this.items.at(-1)?.group[0] ?? 0) >= rankDay
    this.txtOpenRank.node.active = isRanked
    this.txtOpenRank.text = '<color=#64ea1a><u>查看排名</u></color>'
    this.txtTimeLabel.text = isRanked ? Lang.xszp_yj : ''
    // all prizes of a day have the same price
    const { costGold = 0, costItem } = this.items[0] ?? {}
    this.moneyCost.node.active = costGold > 0
    this.itemCost.node.active = !costGold && costItem !== undefined
    if (costGold) this.moneyCost.init(costGold, COST_MONEY_TYPE.GOLD)
    else if (costItem) this.itemCost.init(...costItem)
    this.logList.data = rareWheelWins.log
  }
  // the wheel has no rewards with a state: the tables and the draws say all that it shows
  override requestRes(): void {}
  protected drawRows(): void {}

  #start(): void {
    if (this.choujiang) {
      MsgManager.showErrorText(Lang.xszp_zzcjz)
      return
    }
    const isSeries = PfManger.isDrovan && this.toggleTenCount.toggle.isChecked
    const times = isSeries ? SERIES_LENGTH : 1
    if (!this.#canPay(times)) return
    this.tenCountLeft = times - 1
    this.choujiang = true
    this.#requestPrize(isSeries)
  }
  #canPay(times: number): boolean {
    const { costGold = 0, costItem = ['', 0] } = this.items[0] ?? {}
    const [item, count] = costItem
    const isEnough = costGold
      ? GameUtils.getOwnerMoney(COST_MONEY_TYPE.GOLD) >= costGold * times
      : ItemManager.getAllItemCountById(item) >= count * times
    if (!isEnough) MsgManager.showErrorText(costGold ? Lang.auction_10 : Lang.common_item_notenough)
    return isEnough
  }

  #requestPrize(isSeries: boolean): void {
    const { id } = this.data ?? {}
    if (!id) return
    NetAPI.sendMsgCallBack(ProtoId.C_285, { id }, (reply, result) => {
      if (!this.isValid) return
      if (result !== 0 || !reply) {
        this.choujiang = false
        return
      }
      const prize = reply.prize
      const cell = this.items.findIndex(row => row.id === prize)
      // added at once, so that the prize is in the list even if the page closes before the hand stops
      rareWheelWins.add(prize)
      const takePrize = () => {
        ActiveManager.instance.sendMsgReward(id, DRAWN_PRIZE)
        this.logList.data = rareWheelWins.log
      }
      if (!isSeries && this.node.running) {
        this.wheel.turnTo(cell, () => {
          takePrize()
          this.choujiang = false
        })
        return
      }
      // a series doesn't wait for the hand, nor does a single draw whose page was closed before the answer
      if (isSeries) this.wheel.rest(cell)
      takePrize()
      // closing the page ends the series
      this.choujiang = this.tenCountLeft > 0 && this.node.running
      if (!this.choujiang) return
      this.tenCountLeft--
      this.#requestPrize(true)
    })
  }
  /** Allows new draws. If the hand was still turning, the server gives the prize without being asked. */
  override onDisable(): void {
    this.choujiang = false
  }
}

/** The text with the real odds of all prizes. */
function oddsText(): string {
  const sets = new Map<string, RareWheelRow[]>()
  for (const row of rows('xishiTurntableCfg')) {
    const days = row.group[0] > LAST_TEMPORARY_DAY ? `${row.group[0]}-永久` : `${row.group.join('-')}天`
    sets.set(days, [...(sets.get(days) ?? []), row])
  }
  return [...sets]
    .map(([days, set]) => {
      const totalOdds = set.reduce((sum, { odds }) => sum + odds, 0)
      const prizes = set.map(({ item: [id, count], odds }) => {
        const name = ItemManager.getItemName(id)
        return `${name}${count > 1 ? `x${count}` : ''} ${Math.round((odds / totalOdds) * 1000) / 10}%`
      })
      return `<color=#fff000>${days}</color>\n${prizes.join('、')}`
    })
    .join('\n')
}
