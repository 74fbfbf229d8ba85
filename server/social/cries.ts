// What the chat's channel of the market tells: what lies at a stall since now, and what was sold there.
import { MARKET, places } from '../../content/social/market'
import { announceAll, atPlace } from '../base/announce'
import { Pace } from '../base/Pace'
import type { Player } from '../world/Player'

/** How many lines one stall has at once, then seconds per line: nobody fills the chat with what he has. */
const AT_ONCE = 3
const EVERY = 60

const paces = new WeakMap<Player, Pace>()

export function cry(
  what: 'ware' | 'sold',
  seller: Player | undefined,
  stall: number,
  { id, count }: { id: string; count: number },
  price: number,
): void {
  const [x, y] = places.find(one => one.stall === stall)?.at ?? []
  if (!seller || x === undefined || y === undefined) return
  const { game } = seller
  const pace = paces.get(seller) ?? new Pace(1 / EVERY, AT_ONCE, () => game.now())
  paces.set(seller, pace)
  if (pace.take()) announceAll(game, what, seller.fullName, id, ...atPlace(MARKET, { x, y }), count, price)
}
