// The behaviour of all buttons with a price: their text, their red dot, the question, and the purchase.
import { DataManager } from '../../config/DataManager'
import type { POP_CHECK_CONST } from '../../config/enums'
import { format, Lang } from '../../config/Lang'
import { GameAPI } from '../../core/GameAPI'
import { type Context, rechargeManager } from '../../needs/rechargeManager'
import { PopManager } from '../../ui/questions/PopManager'
import { Pay, type Price } from './pay'
import { isWaitingForRoom } from './waiting'

/**
 * The text on the button: "30元购买", "280灵符" or "5000元宝", or that the item is paid for and waits for room in the bag.
 * Empty if the price is unknown.
 */
export function priceText([kind, value]: Price): string {
  if (kind === Pay.CHARMS) return `${value}灵符`
  if (kind === Pay.COINS) return `${value}元宝`
  if (kind === Pay.REAL_MONEY && isWaitingForRoom(value)) return '背包满·待发放'
  const yuan = DataManager.getData('GiftCfg', value)?.price ?? DataManager.getData('RechargeCfg', value)?.rmb
  return kind === Pay.REAL_MONEY && yuan !== undefined ? `${yuan}元购买` : ''
}

/** Whether the player has enough charms or coins. False for real money, which never lights a red dot. */
export function canPay([kind, value]: Price): boolean {
  const { allGold: charms, allMoney: coins } = GameAPI.me
  return (kind === Pay.CHARMS && charms >= value) || (kind === Pay.COINS && coins >= value)
}

interface Purchase {
  price: Price
  /** The activity and the row that sell it. */
  from: Context
  /** The key under which the player can turn off the question until the next login. */
  check: POP_CHECK_CONST
  /** Sends the request, if the price isn't real money. */
  order(): void
}

/**
 * Starts a payment for real money, after which `RECHARGE_SUCCESS` is emitted. For charms and coins it asks the player
 * first, and then calls `order`.
 */
export function purchase({ price: [kind, value], from, check, order }: Purchase): void {
  if (kind === Pay.REAL_MONEY) {
    rechargeManager.sendRechargeById(String(value), from)
    return
  }
  const question = kind === Pay.CHARMS ? Lang.kaifu_buy_desc1 : Lang.kaifu_buy_desc2
  PopManager.openPop(format(question, value), order, { check })
}
