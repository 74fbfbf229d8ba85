// Announcements in the chat's market channel: new goods at stalls, and sales.
import { MARKET, places } from '../../content/social/market'
import { announceAll, atPlace } from '../base/announce'
import { Pace } from '../base/Pace'
import type { Player } from '../world/Player'

/** A seller has this many lines in a row, and then one in `SECONDS_PER_LINE` seconds, so that nobody floods the chat. */
const LINES_AT_ONCE = 3
const SECONDS_PER_LINE = 60

const paces = new WeakMap<Player, Pace>()

/** Announces new goods or a sale at a stall. */
export function announceAtMarket(
  event: 'ware' | 'sold',
  seller: Player | undefined,
  stall: number,
  { id, count }: { id: string; count: number },
  price: number,
): void {
  const [x, y] = places.find(place => place.stall === stall)?.at ?? []
  if (!seller || x === undefined || y === undefined) return
  const { game } = seller
  const pace =
    paces.get(seller) ??
    new Pace({ perSecond: 1 / SECONDS_PER_LINE, atOnce: LINES_AT_ONCE }, () => game.now())
  paces.set(seller, pace)
  if (pace.take()) announceAll(game, event, seller.fullName, id, ...atPlace(MARKET, { x, y }), count, price)
}
