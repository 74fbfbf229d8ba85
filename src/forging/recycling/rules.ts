// Red packets for gear, as client and server both understand them.
import { shareIn } from '../shares'
import type { Offer } from './tables'

/** What is handed in. */
export enum Kind {
  SINGLE = 0,
  SUIT = 1,
  ZODIAC = 2,
  DIVINE = 3,
}
export const isSuit = ({ type }: Pick<Offer, 'type'>): boolean => type === Kind.SUIT || type === Kind.ZODIAC

/** The feature that must be open for each kind. */
export const systemOf = (offer: Pick<Offer, 'type'>): string =>
  isSuit(offer) ? 'so_hongbaohuishou2' : 'so_hongbaohuishou1'

export const isListed = ({ openDay }: Offer, day: number): boolean =>
  openDay === undefined || Number(openDay) >= day

/** The purchased right that gives the red packet of each single piece once more. */
export const DOUBLE = { recharge: 2215, system: 'so_hongbaohuishou3' } as const

/** The content of red packets is counted as this thing, in cents. */
export const ACCOUNT = '280501'

/** "id,count" */
export function thingIn(text: string): { id: string; count: number } {
  const [id, count] = shareIn(text)
  return { id, count }
}
/** "id,count;id,count" */
export const thingsIn = (text: string) => text.split(';').filter(Boolean).map(thingIn)
