// The rules of memberships that client and server share.
import { ATT } from '../../config/ATT'
import type { VipRow } from '../../world/tables'

/** The kinds of membership, by the `type` of their rows in `VipCfg`. */
export enum MembershipType {
  /** The rights of all players. */
  EVERYBODY = 0,
  VIP = 1,
  SOUL_RING = 2,
  GOLD = 3,
  DIAMOND = 4,
  KING = 5,
}
/** The attributes that hold a character's level in each membership. */
export const levelAttributes = {
  [MembershipType.VIP]: ATT.net_vip,
  [MembershipType.SOUL_RING]: ATT.attr_hunhuan_lv,
  [MembershipType.GOLD]: ATT.attr_huangjin_vip,
  [MembershipType.DIAMOND]: ATT.attr_zuanshi_vip,
  [MembershipType.KING]: ATT.attr_wangzhe_vip,
} as const
export type Membership = keyof typeof levelAttributes
/** The sponsorships, which players buy once and for good, and the ids of their recharges. */
export const tiers = [MembershipType.GOLD, MembershipType.DIAMOND, MembershipType.KING] as const
export const sponsorships = {
  [MembershipType.GOLD]: '2216',
  [MembershipType.DIAMOND]: '2217',
  [MembershipType.KING]: '2218',
} as const
/** The title for having all three sponsorships. */
export const luckyStar = '1084'
/** The state of that title, in `zanZhuLuckyStatus`. */
export enum Luck {
  NOT_EARNED = 0,
  WAITS = 1,
  CLAIMED = 2,
}

type Value = number | string

/**
 * A player's best value of a column over his memberships: the largest number, or the text of the last row that has one.
 */
export function bestOf(
  rows: readonly VipRow[],
  levelOn: (track: Membership) => number,
  column: keyof VipRow,
): Value | undefined {
  let best: Value | undefined
  for (const row of rows) {
    const { type = MembershipType.EVERYBODY, lv = 0 } = row
    const value = row[column] as Value | undefined
    if (!value || (type !== MembershipType.EVERYBODY && lv > levelOn(type as Membership))) continue
    best = typeof best === 'number' && typeof value === 'number' ? Math.max(best, value) : value
  }
  return best
}

/** The state of a level's gift. */
export enum Gift {
  NOT_REACHED = 0,
  /** The player can claim it. */
  WAITS = 1,
  /** Claimed, but the present that can be bought after it is still available. */
  CLAIMED = 2,
  /** Claimed, and the present after it was bought, if there is one. */
  DONE = 3,
}
/** The state after the gift was claimed, or its present was bought. */
export const afterClaim = ({ buyItems }: VipRow, before: Gift): Gift =>
  before !== Gift.CLAIMED && buyItems?.length ? Gift.CLAIMED : Gift.DONE

/** The price of a soul ring, which is lower in the first days of a server. */
export const priceOfRing = ({ day = 0, needGold = 0, needGold1 = 0 }: VipRow, openDay: number): number =>
  openDay <= day ? needGold1 : needGold

/** Actions that are counted each day, with the attribute in which the client finds the count. */
export const counted = { donations: ATT.net_equipJuanXianCount } as const
export type Counted = keyof typeof counted
