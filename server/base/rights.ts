// What a character may do as a member, and how often still today. Every feature asks here.
import { table } from '../../content/tables'
import type { ATT } from '../../src/config/ATT'
import type { Right } from '../../src/needs/vipManager'
import { bestOf, type Counted, counted, levels, type Membership } from '../../src/shop/vip/rights'
import type { VipRow } from '../../src/world/tables'
import { tell } from '../world/attributes'
import type { Player } from '../world/Player'
import { tellChanges } from './growth/attributes'
import { strengthen } from './growth/character'
import { Refusal } from './Refusal'

declare module './Role' {
  interface Role {
    /** Its level on each membership. */
    memberships?: Partial<Record<Membership, number>>
    /** How often it has done today what is counted. */
    counts?: Partial<Record<Counted, number>>
  }
}

export const levelOn = ({ role }: Player, track: Membership): number => role.memberships?.[track] ?? 0

/** The same, by the attribute that tells of it; 0 for all others. */
export function memberLevel(player: Player, att: ATT): number {
  const track = Object.entries(levels).find(([, one]) => one === att)?.[0]
  return track ? levelOn(player, Number(track)) : 0
}

export function setLevelOn(player: Player, track: Membership, level: number): void {
  player.role.memberships = { ...player.role.memberships, [track]: level }
  tellChanges(player, [[levels[track], level]])
  strengthen(player)
}

/** The best that its memberships say about a column of `VipCfg`; 0 without any. */
export const memberValue = (player: Player, column: keyof VipRow): number | string =>
  bestOf(table('VipCfg'), track => levelOn(player, track), column) ?? 0

export const mayDo = (player: Player, right: Right): boolean => Boolean(memberValue(player, right))
export function needRight(player: Player, right: Right): void {
  if (!mayDo(player, right)) throw new Refusal('e_vip')
}
/** How much more of something it has than others. */
export const more = (player: Player, right: Right | 'vip'): number => Number(memberValue(player, right)) || 0

// ---- how often ----

/** How often a player may still do it today, where others may do it `usual` times. */
export const timesLeft = (player: Player, what: Counted, usual: number): number =>
  usual + more(player, what) - (player.role.counts?.[what] ?? 0)

/** Counts it, or refuses when it was done often enough. Returns how often it was done today. */
export function countOne(player: Player, what: Counted, usual: number): number {
  if (timesLeft(player, what, usual) <= 0) throw new Refusal('e_count')
  const { role } = player
  const count = (role.counts?.[what] ?? 0) + 1
  role.counts = { ...role.counts, [what]: count }
  return count
}

export function tellCounts(player: Player): void {
  const { counts } = player.role
  for (const [what, attribute] of Object.entries(counted))
    tell(player, { [attribute]: counts?.[what as Counted] ?? 0 })
}
