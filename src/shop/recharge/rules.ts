// The rules of prices that client and server share.
import type { RechargeRow } from './tables'

/** The `phoneType` of the rows in `RechargeCfg` that this game sells. */
export const PHONE_TYPE = 2
/** The kinds of vouchers, each worth a yuan. The first kind of which the player has enough is used. */
export const VOUCHERS = ['280402', '280401'] as const
/** Milliseconds between two payments with vouchers. */
const VOUCHER_GAP = 2000
/** Whether a game master's rank (`gm`) lets him test payments: he sees more recharges, and can pay without a pause. */
export const testsPayments = (gm: number): boolean => gm === 1 || gm === 3
/** Milliseconds that a player has to wait between two payments with vouchers; 0 for those who test payments. */
export const voucherGapFor = (gm: number): number => (testsPayments(gm) ? 0 : VOUCHER_GAP)

/** How a purchase is paid. */
export type PaymentMethod = 'channel' | 'vouchers'

/** The ids of the sponsorships, whose price a coupon lowers; for the last one only the price in vouchers. */
const sponsorships: Record<PaymentMethod, readonly number[]> = {
  channel: [2216, 2217, 2218],
  vouchers: [2216, 2217, 2218, 2230],
}

/** Parses the setting of the coupon, "item;yuan": its item, and by how much it lowers the price. */
export function couponIn(setting: string): { item: string; off: number } {
  const [item = '', off] = setting.split(';')
  return { item, off: Number(off) || 0 }
}

/** The price in yuan. Only one coupon counts, however many the player has. */
export function priceOf(
  { id, rmb }: Pick<RechargeRow, 'id' | 'rmb'>,
  method: PaymentMethod,
  setting: string,
  count: (item: string) => number,
): number {
  const { item, off } = couponIn(setting)
  return sponsorships[method].includes(Number(id)) && item && count(item) > 0 ? rmb - off : rmb
}

const WEEK = 7
/**
 * The number of days after which the bonus for first purchases changes. The setting looks like "default:7,edition:3".
 */
export function periodLength(setting: string, edition = ''): number {
  const days = new Map<string, number>()
  for (const entry of setting.split(',')) {
    const [key = '', value, ...rest] = entry.split(':').map(part => part.trim())
    if (value && !rest.length && Number(value) > 0 && !days.has(key)) days.set(key, Number(value))
  }
  return days.get(edition) ?? days.get('default') ?? WEEK
}
/** The bonus for the first purchase of an amount on a day of the server. The last period never ends. */
export const bonusOn = (day: number, length: number, { magicPars = [] }: Pick<RechargeRow, 'magicPars'>) =>
  magicPars[Math.min(Math.floor((day - 1) / length), magicPars.length - 1)] ?? []
