// What client and server know of prices.
import type { RechargeRow } from './tables'

/** What pays in place of money, one for a yuan: the first of these of which there are enough. */
export const VOUCHERS = ['280402', '280401'] as const
/** Ms between two payments with them; game masters need not wait. */
const VOUCHER_GAP = 2000
export const gapFor = (gm: number): number => (gm === 1 || gm === 3 ? 0 : VOUCHER_GAP)

export type Way = 'channel' | 'vouchers'

/** The sponsorships, for which there is a coupon. The last one has its own price with the channel. */
const sponsorships: Record<Way, readonly number[]> = {
  channel: [2216, 2217, 2218],
  vouchers: [2216, 2217, 2218, 2230],
}

/** The coupon, as the setting has it: "item;yuan". */
export function couponIn(setting: string): { item: string; off: number } {
  const [item = '', off] = setting.split(';')
  return { item, off: Number(off) || 0 }
}

/** In yuan. One coupon counts, however many there are. */
export function priceOf(
  { id, rmb }: Pick<RechargeRow, 'id' | 'rmb'>,
  way: Way,
  setting: string,
  count: (item: string) => number,
): number {
  const { item, off } = couponIn(setting)
  return sponsorships[way].includes(Number(id)) && item && count(item) > 0 ? rmb - off : rmb
}

const WEEK = 7
/** Days for which the first purchases bring the same, as the setting has it: "default:7,edition:3". */
export function periodLength(setting: string, edition = ''): number {
  const days = new Map<string, number>()
  for (const entry of setting.split(',')) {
    const [key = '', value, ...more] = entry.split(':').map(part => part.trim())
    if (value && !more.length && Number(value) > 0 && !days.has(key)) days.set(key, Number(value))
  }
  return days.get(edition) ?? days.get('default') ?? WEEK
}
/** What comes with the first purchase of an amount on that day of the server; the last period never ends. */
export const bonusOn = (day: number, length: number, { magicPars = [] }: Pick<RechargeRow, 'magicPars'>) =>
  magicPars[Math.min(Math.floor((day - 1) / length), magicPars.length - 1)] ?? []
