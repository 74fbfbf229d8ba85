// Announcements in the chat's market channel: new goods at stalls, and sales.
import { MARKET, places } from '../../content/social/market'
import { announceAll, atPlace } from '../base/announce'
import { pacePerPlayer } from '../base/Pace'
import type { Player } from '../world/Player'

/** A seller has three lines in a row, and then one a minute, so that nobody floods the chat. */
const mayCry = pacePerPlayer({ perSecond: 1 / 60, atOnce: 3 })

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
  if (mayCry(seller))
    announceAll(seller.game, event, seller.fullName, id, ...atPlace(MARKET, { x, y }), count, price)
}
