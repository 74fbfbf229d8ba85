// The goods of the shop, and how many of each the player may still buy.
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { NetAPI } from '../../core/net/NetAPI'
import { fill } from '../../engine/needs'
import { shopManager } from '../../needs/shopManager'
import { ShopManager } from './ShopManager'
import { obstacle } from './state'

declare module '../../core/events' {
  interface Events {
    SHOP_BUY_SUC: []
    SHOP_LIMIT_REFRESH: []
  }
}

/** Asks how much can be bought on the new day. At a login `InitGameManager` asks that. */
const requestLimits = () => NetAPI.sendMsg(ProtoId.C_522)

export default feature({
  fills: [
    fill(shopManager, {
      getShopCfgByItemId: ShopManager.getShopCfgByItemId,
      quickBuy: ShopManager.quickBuy,
      obstacle,
    }),
  ],
  messages: { [ProtoId.S_522]: ShopManager.refreshDatas, [ProtoId.S_523]: ShopManager.buyRespose },
  loggedIn: ShopManager.initShopData,
  newDay: requestLimits,
})
