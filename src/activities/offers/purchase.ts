// What every button with a price does: its text, its dot, the question, and the way to the goods.
import { DataManager } from '../../config/DataManager'
import type { POP_CHECK_CONST } from '../../config/enums'
import { format, Lang } from '../../config/Lang'
import { GameAPI } from '../../core/GameAPI'
import { type Context, rechargeManager } from '../../needs/rechargeManager'
import { PopManager } from '../../ui/questions/PopManager'
import { Pay, type Price } from './pay'
import { waitsForRoom } from './waiting'

/** "30元购买", "280灵符" or "5000元宝", or that it is paid for; empty for what nobody sells. */
export function priceText([kind, value]: Price): string {
  if (kind === Pay.CHARMS) return `${value}灵符`
  if (kind === Pay.INGOTS) return `${value}元宝`
  if (kind === Pay.MONEY && waitsForRoom(value)) return '背包满·待发放'
  const yuan = DataManager.getData('GiftCfg', value)?.price ?? DataManager.getData('RechargeCfg', value)?.rmb
  return kind === Pay.MONEY && yuan !== undefined ? `${yuan}元购买` : ''
}

/** The purse holds its price. Nobody is reminded to spend real money. */
export function canPay([kind, value]: Price): boolean {
  const { allGold, allMoney } = GameAPI.me
  return (kind === Pay.CHARMS && allGold >= value) || (kind === Pay.INGOTS && allMoney >= value)
}

interface Purchase {
  price: Price
  /** What sells it, and its row there. */
  from: Context
  /** Under this key the player can silence the question until the next login. */
  check: POP_CHECK_CONST
  /** Asks the server for it; coins are all that it costs then. */
  order(): void
}

/** Real money goes the way of payments, and `RECHARGE_SUCCESS` tells of it. For coins the player is asked first. */
export function purchase({ price: [kind, value], from, check, order }: Purchase): void {
  if (kind === Pay.MONEY) {
    rechargeManager.sendRechargeById(String(value), from)
    return
  }
  const question = kind === Pay.CHARMS ? Lang.kaifu_buy_desc1 : Lang.kaifu_buy_desc2
  PopManager.openPop(format(question, value), order, { check })
}
