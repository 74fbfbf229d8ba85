// The rights of members (VIP and others), and how often a player can still do something today.
import { table } from '../../content/tables'
import type { ATT } from '../../src/config/ATT'
import type { Right } from '../../src/needs/vipManager'
import { bestOf, type Counted, counted, levelAttributes, type Membership } from '../../src/shop/vip/rights'
import type { VipRow } from '../../src/world/tables'
import { tell } from '../world/attributes'
import type { Player } from '../world/Player'
import { tellChanges } from './growth/attributes'
import { updateStrength } from './growth/character'
import { Refusal } from './Refusal'

declare module './Role' {
  interface Role {
    /** The character's level in each membership. */
    memberships?: Partial<Record<Membership, number>>
    /** How often the character has done each limited thing today. */
    counts?: Partial<Record<Counted, number>>
  }
}

/** The player's level in a membership; 0 without it. */
export const membershipLevel = ({ role }: Player, membership: Membership): number =>
  role.memberships?.[membership] ?? 0

/** The player's level in a membership, by its attribute; 0 for other attributes. */
export function membershipLevelBy(player: Player, att: ATT): number {
  const membership = Object.entries(levelAttributes).find(([, attribute]) => attribute === att)?.[0]
  return membership ? membershipLevel(player, Number(membership)) : 0
}

export function setMembershipLevel(player: Player, membership: Membership, level: number): void {
  player.role.memberships = { ...player.role.memberships, [membership]: level }
  tellChanges(player, [[levelAttributes[membership], level]])
  updateStrength(player)
}

/** The best value of a `VipCfg` column in the rows of the player's memberships and of all players; 0 if none has it. */
export const memberValue = (player: Player, column: keyof VipRow): number | string =>
  bestOf(table('VipCfg'), membership => membershipLevel(player, membership), column) ?? 0

/** Whether the player has a right: by one of his memberships, or because all players have it. */
export const mayDo = (player: Player, right: Right): boolean => Boolean(memberValue(player, right))
/** Refuses if the player doesn't have a right. */
export function needRight(player: Player, right: Right): void {
  if (!mayDo(player, right)) throw new Refusal('e_vip')
}
/** The number by which memberships raise a limit or a bonus; for `vip`, the VIP level that one of them includes. */
export const bonusOf = (player: Player, right: Right | 'vip'): number =>
  Number(memberValue(player, right)) || 0

// ---- daily limits ----

/** How often a player can still do something today. `usual` is the limit without memberships. */
export const timesLeft = (player: Player, what: Counted, usual: number): number =>
  usual + bonusOf(player, what) - (player.role.counts?.[what] ?? 0)

/** Counts an action, or refuses if the daily limit is reached. Returns today's count. */
export function countOne(player: Player, what: Counted, usual: number): number {
  if (timesLeft(player, what, usual) <= 0) throw new Refusal('e_count')
  const { role } = player
  const count = (role.counts?.[what] ?? 0) + 1
  role.counts = { ...role.counts, [what]: count }
  return count
}

/** Sends the player how often he has done each limited thing today. */
export function tellCounts(player: Player): void {
  const { counts } = player.role
  for (const [what, attribute] of Object.entries(counted))
    tell(player, { [attribute]: counts?.[what as Counted] ?? 0 })
}
