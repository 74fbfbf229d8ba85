// The rules of red packets for gear that client and server share.
import { parseItemCount } from '../itemCounts'
import type { Offer } from './tables'

/** What is handed in for a red packet: a single piece, a suit, a suit of zodiac pieces, or a divine piece. */
export enum Kind {
  SINGLE = 0,
  SUIT = 1,
  ZODIAC = 2,
  DIVINE = 3,
}
/** Whether pieces are handed in one by one for a common red packet. */
export const isSuit = ({ type }: Pick<Offer, 'type'>): boolean => type === Kind.SUIT || type === Kind.ZODIAC

/** The system that must be open for an offer. */
export const systemOf = (offer: Pick<Offer, 'type'>): string =>
  isSuit(offer) ? 'so_hongbaohuishou2' : 'so_hongbaohuishou1'

/** Whether the offer is still open on a day of the server. */
export const isListed = ({ openDay }: Offer, day: number): boolean =>
  openDay === undefined || Number(openDay) >= day

/** The right to claim the red packet of each single piece twice: the product that players buy, and its system. */
export const DOUBLE = { recharge: 2215, system: 'so_hongbaohuishou3' } as const

/** The item that stands for the red packets' money in tables; its count is in cents. */
export const ACCOUNT = '280501'

/** Parses "id,count" to an object. */
export function parseItem(text: string): { id: string; count: number } {
  const [id, count] = parseItemCount(text)
  return { id, count }
}
/** Parses "id,count;id,count". */
export const parseItems = (text: string) => text.split(';').filter(Boolean).map(parseItem)
