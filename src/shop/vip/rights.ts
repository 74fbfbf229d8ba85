// Who has which right. Client and server ask the same rules.
import { ATT } from '../../config/ATT'
import type { VipRow } from '../../world/tables'

/** The kinds of membership, by the `type` of their rows. */
export enum Track {
  /** What everybody may do. */
  EVERYBODY = 0,
  VIP = 1,
  SOUL_RING = 2,
  GOLD = 3,
  DIAMOND = 4,
  KING = 5,
}
/** The attributes that tell how far a character is on each. */
export const levels = {
  [Track.VIP]: ATT.net_vip,
  [Track.SOUL_RING]: ATT.attr_hunhuan_lv,
  [Track.GOLD]: ATT.attr_huangjin_vip,
  [Track.DIAMOND]: ATT.attr_zuanshi_vip,
  [Track.KING]: ATT.attr_wangzhe_vip,
} as const
export type Membership = keyof typeof levels
/** Those that one buys once and for good, each by an offer of its own. */
export const tiers = [Track.GOLD, Track.DIAMOND, Track.KING] as const
export const sponsorships = { [Track.GOLD]: '2216', [Track.DIAMOND]: '2217', [Track.KING]: '2218' } as const
/** The title for having all three, and how it stands (`zanZhuLuckyStatus`). */
export const luckyStar = '1084'
export enum Luck {
  NOT_EARNED = 0,
  WAITS = 1,
  CLAIMED = 2,
}

type Value = number | string

/** The best that the rows say which a player holds: the largest number, else the word of the last one. */
export function bestOf(
  rows: readonly VipRow[],
  levelOn: (track: Membership) => number,
  column: keyof VipRow,
): Value | undefined {
  let best: Value | undefined
  for (const row of rows) {
    const { type = Track.EVERYBODY, lv = 0 } = row
    const value = row[column] as Value | undefined
    if (!value || (type !== Track.EVERYBODY && lv > levelOn(type as Membership))) continue
    best = typeof best === 'number' && typeof value === 'number' ? Math.max(best, value) : value
  }
  return best
}

/** What has become of the gift of a level. */
export enum Gift {
  NOT_REACHED = 0,
  WAITS = 1,
  /** Claimed; the present that one can buy after it is still there. */
  CLAIMED = 2,
  DONE = 3,
}
export const afterClaim = ({ buyItems }: VipRow, before: Gift): Gift =>
  before !== Gift.CLAIMED && buyItems?.length ? Gift.CLAIMED : Gift.DONE

/** Soul rings cost less in the first days of a server. */
export const priceOfRing = ({ day = 0, needGold = 0, needGold1 = 0 }: VipRow, openDay: number): number =>
  openDay <= day ? needGold1 : needGold

/** What is counted each day, and the attribute by which the client knows how often it was done. */
export const counted = { donations: ATT.net_equipJuanXianCount } as const
export type Counted = keyof typeof counted
