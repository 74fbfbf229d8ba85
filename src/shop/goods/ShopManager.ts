import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { limitToday, unitPrice } from '../../ui/costs/goods'
import type { ShopGoods } from '../../ui/tables'

type GoodsLeft = Message<'GoodsLeft'>
/** Runs after a purchase, with what can still be bought. */
export type Done = (left: GoodsLeft | undefined, result: number) => void

/** Stands for "without a limit" in place of the number that can still be bought. */
const UNLIMITED = -1

/** The `type` of goods that aren't sold on a page, but in a window of their own. */
export const NOT_IN_SHOP = 99

/** The id of an item without a suffix after "_", which doesn't change what is sold. */
const withoutSuffix = (id: string | number): string => String(id).split('_')[0] ?? ''

/** The goods of the shop, with the numbers that can still be bought, and the requests for buying them. */
export class ShopManager {
  static readonly dataMap = new Map<string, ShopGoods>()
  static allDatas: ShopGoods[] = []

  /** Reads the goods from their table, with full limits until the server sends what is left. */
  static initShopData(): void {
    ShopManager.allDatas = [...(DataManager.getDatas('ShopCfg') ?? [])]
    ShopManager.dataMap.clear()
    for (const goods of ShopManager.allDatas) {
      ShopManager.dataMap.set(String(goods.shopId), goods)
      ShopManager.setShopData(
        String(goods.shopId),
        limitToday(goods),
        Number(goods.serverLimitMaxCount ?? UNLIMITED),
        Number(goods.lifeMaxCount ?? UNLIMITED),
      )
    }
  }

  /** The first row that sells an item, on any page or on the given one. */
  static getShopCfgByItemId(itemId: string | number, page?: number): ShopGoods | undefined {
    return ShopManager.allDatas.find(
      goods =>
        withoutSuffix(goods.itemId) === withoutSuffix(itemId) &&
        goods.type !== NOT_IN_SHOP &&
        (page === undefined || goods.type === page),
    )
  }

  // ---- limits ----

  /** Saves how many of the goods are left: for the player today, for the whole server, and for the player ever. */
  static setShopData(shopId: string, person: number, server: number, life: number): void {
    const goods = ShopManager.dataMap.get(shopId)
    if (goods) Object.assign(goods, { personLimitCount: person, serverLimitCount: server, lifeCount: life })
  }
  static refreshDatas(message: Message<'XGShopListResp'>): void {
    // in this message, the names of the fields say something else than what they contain
    for (const { itemId: shopId, count: today, counter: all, type: ever } of message.list)
      ShopManager.setShopData(shopId, today, all, ever)
    EventUtils.instance.emit(EventType.SHOP_LIMIT_REFRESH)
  }
  static buyRespose({ shopId, today, all, ever }: GoodsLeft): void {
    ShopManager.setShopData(shopId, today, all, ever)
    EventUtils.instance.emit(EventType.SHOP_BUY_SUC)
  }

  // ---- buying ----

  /**
   * `price` is the price of all of them that the player saw: if it has risen, the server refuses. `done` is called
   * after a success, when the new limits are known, and `end` after any answer.
   */
  static buy(
    shopId: string,
    count: number,
    price: number,
    done?: Done,
    end?: (result: number) => void,
  ): void {
    NetAPI.sendMsgCallBack(ProtoId.C_523, { count: Math.max(1, count), shopId, price }, (left, result) => {
      if (result === 0) {
        // the handler of the message does the same, but only after this callback: too late for `done`
        if (left) ShopManager.buyRespose(left)
        done?.(left, result)
      }
      end?.(result)
    })
  }

  /** Buys one of an item without a window, if the player can pay for it. */
  static quickBuy(itemId: string | number, done?: Done): void {
    const goods = ShopManager.getShopCfgByItemId(itemId)
    if (!goods) return
    const price = unitPrice(goods)
    if (GameUtils.checkMoneyEnough(goods.moneyType, price))
      ShopManager.buy(String(goods.shopId), 1, price, done)
  }
}
