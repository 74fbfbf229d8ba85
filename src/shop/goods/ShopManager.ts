import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { COST_MONEY_TYPE } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { limitToday, unitPrice } from '../../ui/costs/goods'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import type { ShopGoods } from '../../ui/tables'

type Bought = Message<'GoodsLeft'>
export type Done = (left: Bought | undefined, result: number) => void

/** Rows that only their own window sells. */
const ONLY_THERE = 99
const ANY_COUNT = 9999

/** Items may have a suffix, which matters to nobody here. */
const plain = (id: string | number): string => String(id).split('_')[0] ?? ''

/** What the shop sells, with what may still be bought of it. */
export class ShopManager {
  static readonly dataMap = new Map<string, ShopGoods>()
  static allDatas: ShopGoods[] = []

  static initShopData(): void {
    ShopManager.allDatas = [...(DataManager.getDatas('ShopCfg') ?? [])]
    ShopManager.dataMap.clear()
    for (const goods of ShopManager.allDatas) {
      ShopManager.dataMap.set(String(goods.shopId), goods)
      ShopManager.setShopData(
        String(goods.shopId),
        limitToday(goods),
        Number(goods.serverLimitMaxCount ?? -1),
        Number(goods.lifeMaxCount ?? -1),
      )
    }
  }

  /** The first row that sells the item, on a page of the shop if one is named. */
  static getShopCfgByItemId(itemId: string | number, page?: number): ShopGoods | undefined {
    return ShopManager.allDatas.find(
      goods =>
        plain(goods.itemId) === plain(itemId) &&
        goods.type !== ONLY_THERE &&
        (page === undefined || goods.type === page),
    )
  }

  // ---- what is left ----

  static setShopData(
    shopId: string,
    person: number,
    server: number,
    life: number,
    tell = false,
    message?: Bought,
  ): void {
    const goods = ShopManager.dataMap.get(shopId)
    if (goods) Object.assign(goods, { personLimitCount: person, serverLimitCount: server, lifeCount: life })
    if (tell) EventUtils.instance.emit(EventType.SHOP_BUY_SUC, message, false)
  }
  static refreshDatas(message: Message<'XGShopListResp'>): void {
    for (const { itemId, count, counter, type } of message.list)
      ShopManager.setShopData(itemId, count, counter, type)
    EventUtils.instance.emit(EventType.SHOP_LIMIT_REFRESH, message, false)
  }
  static buyRespose(message: Bought): void {
    const { shopId, today, all, ever } = message
    ShopManager.setShopData(shopId, today, all, ever, true, message)
  }

  // ---- buying ----

  /**
   * `price` is what all of them cost as far as the player knows: if it has risen, nothing is bought. `done` hears of
   * success alone, when what is left is known already; `end` of any answer.
   */
  static buy(shopId: string, count: number, price: number, done?: Done, end?: () => void): void {
    NetAPI.sendMsgCallBack(ProtoId.C_523, { count: Math.max(1, count), shopId, price }, (left, result) => {
      if (result === 0) {
        if (left) ShopManager.buyRespose(left)
        done?.(left, result)
      }
      end?.()
    })
  }

  /** Without a window, as many as the player can pay. `lack` is shown when even one is too much. */
  static quickBuy(itemId: string | number, done?: Done, count = 1, withDialog = false, lack = ''): void {
    const goods = ShopManager.getShopCfgByItemId(itemId)
    if (!goods) return
    const { shopId } = goods
    if (withDialog) {
      UIManager.instance?.showPanel(PANEL_ID.ShopBuyPanel, { shopId, count, callBack: done })
      return
    }
    const most = Math.min(affordable(goods), count, goods.maxBuyCount ?? ANY_COUNT)
    if (most < 1) {
      if (lack) MsgManager.showErrorText(lack)
      return
    }
    ShopManager.buy(String(shopId), most, most * unitPrice(goods), done)
  }
}

function affordable(goods: ShopGoods): number {
  const { moneyType } = goods
  const price = unitPrice(goods)
  const { allMoney = 0, allGold = 0 } = GameAPI.selfData ?? {}
  if (moneyType === COST_MONEY_TYPE.MONEY_ALL) return Math.floor(allMoney / price)
  return moneyType === COST_MONEY_TYPE.GOLD_ALL ? Math.floor(allGold / price) : ANY_COUNT
}
