import type { Message, Purchased } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { isWaitingForRoom } from '../../activities/offers/waiting'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { NetAPI } from '../../core/net/NetAPI'
import { first, type Id, rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { SingleClass } from '../../core/SingleClass'
import { ItemManager } from '../../items/things/ItemManager'
import type { Context } from '../../needs/rechargeManager'
import { PfManger } from '../../platform/channel/PfManger'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { type PaymentMethod, PHONE_TYPE, priceOf, VOUCHERS, voucherGapFor } from './rules'
import type { RechargeRow } from './tables'

/** The parameters of the window that asks whether to use vouchers. */
export interface VoucherOffer {
  recharge_id: Id
  gift_id: Id | undefined
  rechargeInfo: Context | undefined
  /** The price in vouchers. */
  rmb: number
}

/** The states in `firstRechargeData`: received, or not known. */
const DONE = 2
const UNKNOWN = -1
/** The `type` of old gifts for a first recharge. */
export const OLD_FIRST_GIFT = 4

/** Whether a purchase was paid already, and its items wait for room in the bag. */
export const isPaid = (rechargeId: Id, giftId?: Id): boolean => isWaitingForRoom(Number(giftId || rechargeId))

const ownedCount = (item: Id): number => ItemManager.getAllItemCountById(item)
const bus = EventUtils.instance

/**
 * Purchases with real money: a page names what the player wants, the server makes an order, and the player pays it
 * through the channel or with vouchers. Nothing counts as bought before the server has confirmed it.
 */
export class RechargeManager extends SingleClass {
  /** The client's time of the last payment with vouchers. */
  static lastItem2Recharge = 0

  /** The recharges that were bought already; undefined until the server has sent them. */
  rechargeStatus: Message<'IntId'>[] | undefined
  /**
   * The old gifts for a first recharge: three states for each row of `GiftCfg`. After a purchase only the first of them
   * is `DONE`, and all three when the server's next list has the gift.
   */
  firstRechargeData: number[][] = []

  // ---- buying ----

  /** Buys something by the id of a gift or of a recharge. `context` names the row of an activity that sells it. */
  static sendRechargeById(id: Id, context?: Context): void {
    const gift = DataManager.getData('GiftCfg', id)
    const row = gift
      ? RechargeManager.getRechargeDataById(gift.goodId)
      : DataManager.getData('RechargeCfg', id)
    if (row) RechargeManager.sendRecharge(row.id, gift && id, context)
    else MyLog.error('nothing is sold as', id)
  }

  /**
   * If the player has enough vouchers for the full price, as without a coupon, asks whether to use them. He isn't asked
   * about what is paid for already, which the server refuses.
   */
  static sendRecharge(rechargeId: Id, giftId?: Id, context?: Context): void {
    const row = DataManager.getData('RechargeCfg', rechargeId)
    if (!row) return
    if (!isPaid(rechargeId, giftId) && VOUCHERS.some(item => ownedCount(item) >= row.rmb)) {
      const rmb = priceFor(row, 'vouchers')
      const offer = { recharge_id: rechargeId, gift_id: giftId, rechargeInfo: context, rmb }
      UIManager.instance?.showPanel(PANEL_ID.RechargePop, offer satisfies VoucherOffer)
    } else RechargeManager.sendRechargeMsg(rechargeId, giftId, context)
  }

  /** Sends the server's order to the channel, which asks the player for the money and reports to the server only. */
  static sendRechargeMsg(rechargeId: Id, giftId?: Id, context?: Context): void {
    NetAPI.sendMsgCallBack(ProtoId.C_309, toRequest(rechargeId, giftId, context), (reply, result) => {
      MyLog.log('充值1831:', JSON.stringify(reply))
      const row = DataManager.getData('RechargeCfg', rechargeId)
      if (result === 0 && reply && row) PfManger.doPay(reply.id, Number(giftId ?? 0), row)
    })
  }

  /** Pays with vouchers. False if the last payment with them was only a moment ago. */
  static payWithVouchers({ recharge_id, gift_id, rechargeInfo, rmb }: VoucherOffer): boolean {
    const now = ServerTimeUtils.clientTime
    const left = voucherGapFor(GameAPI.me.gm) - (now - RechargeManager.lastItem2Recharge)
    if (left > 0) {
      MsgManager.showErrorText(`通宝充值结算中，${Math.ceil(left / 1000)}秒后可再次充值`)
      return false
    }
    RechargeManager.lastItem2Recharge = now
    NetAPI.sendMsg(ProtoId.C_313, { ...toRequest(recharge_id, gift_id, rechargeInfo), price: rmb })
    return true
  }

  /** The recharge that pays for a product. */
  static getRechargeDataById(goodId: string): RechargeRow | undefined {
    return first('RechargeCfg', { phoneType: PHONE_TYPE, goodId })
  }

  // ---- messages of the server ----

  /** Handles S_310, a completed purchase. */
  dealRechargeOkMsg(result: number, message?: Purchased): void {
    MyLog.log('充值成功:', JSON.stringify(message))
    if (result !== 0) return
    const gift = message?.gift ? DataManager.getData('GiftCfg', message.gift) : undefined
    if (gift?.type === OLD_FIRST_GIFT) this.firstRechargeData[gift.index ?? 0] = [DONE, 0, 0]
    bus.emit(EventType.RECHARGE_SUCCESS, message)
  }

  /** Handles S_311, the list of what the player has bought. The number in the name isn't that of the message. */
  dealMsg_1833(result: number, message?: Message<'OpenRechargeResp'>): void {
    if (result !== 0) return
    this.rechargeStatus = message?.rechargeStatus ?? []
    const received = new Set(message?.firstRechargeReceive.map(({ gift_id }) => gift_id))
    this.firstRechargeData = message
      ? rows('GiftCfg').map(({ id }) =>
          received.has(String(id)) ? [DONE, DONE, DONE] : [UNKNOWN, UNKNOWN, UNKNOWN],
        )
      : []
    bus.emit(EventType.RECHARGE_INFO_REFRESH)
  }

  /** Asks which recharges were bought. `skip` is set when the game starts: the window for recharges asks by itself. */
  initGiftData(skip: boolean): void {
    if (!skip) NetAPI.sendMsg(ProtoId.C_311)
  }

  // ---- queries ----

  /** The price in yuan that the channel asks for; undefined for an unknown id. */
  getRealeRmb(rechargeId: Id): number | undefined {
    const row = DataManager.getData('RechargeCfg', rechargeId)
    if (!row) MyLog.error('充值表无id', rechargeId)
    return row && priceFor(row, 'channel')
  }
  /** Whether the player has ever paid real money. */
  checkFirstRecharge(): boolean {
    return GameAPI.numberOf(ATT.attr_ZRMB) > 0
  }
  /** Whether the player has bought a recharge before. */
  getRechargeStateById(rechargeId: Id): boolean {
    return this.rechargeStatus?.some(({ id }) => id === Number(rechargeId)) ?? false
  }
  /** Whether a state of an old gift for a first recharge isn't `DONE` yet. */
  isFirstRecharge(): boolean {
    return this.firstRechargeData.some(states => states.some(state => state !== DONE))
  }
}

const priceFor = (row: RechargeRow, method: PaymentMethod): number =>
  priceOf(row, method, DataManager.getGlobalPars('daiJingJuan'), ownedCount)

/** The request for a purchase. */
const toRequest = (rechargeId: Id, giftId?: Id, context?: Context) => ({
  recharge: Number(rechargeId),
  gift: Number(giftId ?? 0),
  activity: context?.id ?? '',
  part: context?.subid ?? '',
})
