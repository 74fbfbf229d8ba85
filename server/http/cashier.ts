// Simulates a channel's payment service, to test purchases: a request with an order and its price pays the order. It
// only works on servers where players sign in with just a name. No real money is involved.
import type { Game } from '../Game'
import { settle } from '../payment/orders'

/** The answers by the result of `settle`. */
const answers = {
  settled: { code: 0, message: '' },
  known: { code: 0, message: '' },
  unknown: { code: 1, message: '订单不存在' },
  wrong: { code: 2, message: '支付金额与订单不符' },
}

/** Pays an order. The query contains `order`, and `price` in yuan. */
export function payOrder(game: Game, query: URLSearchParams): unknown {
  if (!game.settings.typedLogin) return { code: 3, message: '本服未接入充值渠道' }
  const cents = Number(query.get('price') ?? Number.NaN) * 100
  return answers[settle(game, query.get('order') ?? '', cents)]
}
