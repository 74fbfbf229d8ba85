// The guilds as they are kept: who is in one, who may do what there, who fights whom. How a player comes and goes stands
// in `guildlife.ts`, all that players ask for in `server/social/guild/`.
import { row } from '../../../content/tables'
import type { ProtoId } from '../../../protocol/ids'
import { Position } from '../../../src/social/guild/positions'
import type { Bonus } from '../../../src/social/guild/tables'
import type { Game } from '../../Game'
import type { Magic } from '../../world/force'
import type { Player } from '../../world/Player'
import { Refusal } from '../Refusal'

export interface Member {
  id: string
  rank: Position
  /** All that it has ever contributed here. */
  given: number
  /** When it came into the guild, and on which of the server's days. */
  since?: number
  sinceDay?: number
  /** When it was last in the world, on which of the server's days, and how strong. */
  seen?: number
  day?: number
  power?: number
}
/** A line of the diary: the key of its text, when, and what is filled in. */
interface Entry {
  key: string
  at: number
  values: string[]
}
interface Gift {
  name: string
  kind: number
  count: number
}
export interface Guild {
  id: string
  name: string
  lv: number
  /** Its funds. */
  money: number
  notice: string
  /** Players below this level can't apply; the others wait for approval, or are accepted at once. */
  joinLevel: number
  isReviewed: boolean
  members: Member[]
  /** Players who wait for a word, and guilds that ask to merge into this one. */
  applicants?: string[]
  suitors?: string[]
  unwanted?: string[]
  diary?: Entry[]
  gifts?: Gift[]
  /** Until when it is at war, by the other guild. */
  wars?: Record<string, number>
}
/** Names of guilds that the game founds when it needs them: nobody else takes them. */
export const reservedNames = new Set<string>()

declare module '../../disk/Store' {
  interface Kept {
    guilds?: Record<string, Guild>
    lastGuild?: number
  }
}
declare module '../Role' {
  interface Role {
    /** What it may spend on guild skills and in the guild's shop. */
    contribution?: number
    /** When it left its last guild. */
    leftGuild?: number
  }
}

/** Ms after which a leader has been away too long for his guild. */
export const ABSENT = 7 * 86_400_000

/** The system to which they belong. */
export const GUILDS = 'so_hanghui'

export const constant = (key: string): string => String(row('FamilyConstCfg', key)?.value ?? '')

/** What a level of the guild, or of one of its skills, gives. */
export function* magicsOf({ magicAttrs = [], magicAttrsPars = [] }: Bonus = {}): Generator<Magic> {
  for (const [i, attribute] of magicAttrs.entries()) yield [attribute, magicAttrsPars[i] ?? 0]
}

// ---- who is where ----

/** One whose members can't be read any more is none. */
export const guildsOf = ({ store }: Game): Guild[] =>
  Object.values(store.kept.guilds ?? {}).filter(({ members }) => members?.length)
export const guildNamed = (game: Game, id: string): Guild | undefined =>
  guildsOf(game).find(guild => guild.id === id)
/** The guild of a character, wherever it is. */
export const guildOf = (game: Game, character: string): Guild | undefined =>
  guildsOf(game).find(guild => memberOf(guild, character))
export const memberOf = ({ members }: Guild, character: string): Member | undefined =>
  members.find(({ id }) => id === character)
/** The members who play, and hear what concerns the guild. */
export const present = (game: Game, { members }: Guild): Player[] =>
  members.flatMap(({ id }) => game.players.get(id) ?? [])
export const leaderOf = ({ members }: Guild): Member | undefined =>
  members.find(({ rank }) => rank === Position.LEADER)

export const areComrades = (one: Player, other: Player): boolean => {
  const guild = guildOf(one.game, one.id)
  return guild !== undefined && memberOf(guild, other.id) !== undefined
}

// ---- who may do what ----

export const maySend = (rank: Position, request: ProtoId): boolean =>
  row('FamilyPositionCfg', rank)?.list.includes(String(request)) ?? false

/**
 * The player's guild, and what it is there; nobody comes into one before guilds are open to him. With a request: refuses
 * whose position doesn't allow it.
 */
export function needGuild(player: Player, request?: ProtoId): { guild: Guild; own: Member } {
  const guild = guildOf(player.game, player.id)
  const own = guild && memberOf(guild, player.id)
  if (!own) throw new Refusal('e_family_none')
  if (request !== undefined && !maySend(own.rank, request)) throw new Refusal('e_right')
  return { guild, own }
}

/** Only he himself leaves a war that he fights for his guild. */
export function needPeace(game: Game, { id: camp }: Guild, members: readonly Pick<Member, 'id'>[]): void {
  if (members.some(({ id }) => game.players.get(id)?.camp === camp)) throw new Refusal('e_family_fights')
}

/** Until when two guilds fight each other; 0 for those at peace. */
export function warUntil(game: Game, one: Guild, other: Guild): number {
  const end = Math.max(one.wars?.[other.id] ?? 0, other.wars?.[one.id] ?? 0)
  return end > game.now() ? end : 0
}
export function areAtWar(one: Player, other: Player): boolean {
  const [ours, theirs] = [one, other].map(({ game, id }) => guildOf(game, id))
  return ours !== undefined && theirs !== undefined && warUntil(one.game, ours, theirs) > 0
}
