// The guilds: who is in one, who may do what there, and who hears of it. What they do stands in
// `server/features/guild*.ts`.
import { row } from '../content/tables'
import { ProtoId } from '../protocol/ids'
import { ATT } from '../src/config/ATT'
import { Position } from '../src/social/guild/positions'
import { strengthen } from './features/character'
import type { Game } from './Game'
import { Refusal } from './Refusal'
import { tellAll } from './world/attributes'
import type { Player } from './world/Player'

export interface Member {
  id: string
  rank: Position
  /** All that it has ever contributed here. */
  given: number
  /** When it was last in the world, and how strong. */
  seen?: number
  power?: number
}
/** A line of the diary: the key of its text, when, and what is filled in. */
export interface Entry {
  key: string
  at: number
  values: string[]
}
export interface Gift {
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
  /** Whoever is below this level can't apply; the others wait for a word, or come in at once. */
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
declare module './Store' {
  interface Kept {
    guilds?: Record<string, Guild>
    lastGuild?: number
  }
}
declare module './Role' {
  interface Role {
    /** What it may spend on guild skills and in the guild's shop. */
    contribution?: number
    /** When it left its last guild. */
    leftGuild?: number
  }
}

const DIARY = 50
/** Where only the leader is too long away for his guild. */
export const ABSENT = 7 * 86_400_000

export const constant = (key: string): string => String(row('FamilyConstCfg', key)?.value ?? '')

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

/** One who plays, or whom the server plays. */
export function inWorld(game: Game, id: string): Player | undefined {
  const player = game.players.get(id)
  if (player || !game.store.kept.people?.[id]) return player
  for (const { entities } of game.world.regions) if (entities.has(id)) return entities.get(id) as Player
  return undefined
}
/** What is known of a character that may be away. */
export function personOf({ store }: Game, id: string) {
  const { roles, people = {} } = store.kept
  return Object.hasOwn(people, id) ? people[id] : roles[id]
}
export const nameOf = (game: Game, id: string): string =>
  `${game.server.id}.${personOf(game, id)?.name ?? '无名'}`

export const areComrades = (one: Player, other: Player): boolean => {
  const guild = guildOf(one.game, one.id)
  return guild !== undefined && memberOf(guild, other.id) !== undefined
}

// ---- who may do what ----

export const maySend = (rank: Position, request: ProtoId): boolean =>
  row('FamilyPositionCfg', rank)?.list.includes(String(request)) ?? false

/** The player's guild, and what it is there. With a request: refuses whose position doesn't allow it. */
export function needGuild(player: Player, request?: ProtoId): { guild: Guild; own: Member } {
  const guild = guildOf(player.game, player.id)
  const own = guild && memberOf(guild, player.id)
  if (!own) throw new Refusal('e_family_none')
  if (request !== undefined && !maySend(own.rank, request)) throw new Refusal('e_right')
  return { guild, own }
}

// ---- coming, going, and what one hears ----

export const roomIn = ({ lv, members }: Guild): number =>
  (row('FamilyCfg', lv)?.maxCount ?? 0) - members.length

/** What everybody sees of a member. */
export function belonging(game: Game, id: string) {
  const guild = guildOf(game, id)
  const { id: familyId = '', name: familyName = '' } = guild ?? {}
  return { familyId, familyName, familyRank: (guild && memberOf(guild, id)?.rank) ?? 0 }
}
export function tellBelonging(game: Game, id: string): void {
  const player = inWorld(game, id)
  if (!player) return
  const { familyId, familyName, familyRank } = belonging(game, id)
  tellAll(player, {
    [ATT.net_guild_id]: familyId,
    [ATT.net_guild_name]: familyName,
    [ATT.net_guild_title]: familyRank,
  })
}

export function admit(game: Game, guild: Guild, id: string, rank = Position.MEMBER): void {
  guild.members.push({ id, rank, given: 0, seen: game.date() })
  // nobody waits at the other doors any more
  for (const other of guildsOf(game))
    if (other.applicants?.includes(id)) other.applicants = other.applicants.filter(one => one !== id)
  tellBelonging(game, id)
  const player = game.players.get(id)
  if (player) strengthen(player)
  spread(game, guild)
}

export function release(game: Game, guild: Guild, id: string): void {
  guild.members = guild.members.filter(member => member.id !== id)
  const role = game.store.kept.roles[id]
  if (role) role.leftGuild = game.date()
  tellBelonging(game, id)
  const player = game.players.get(id)
  if (player) strengthen(player)
  spread(game, guild)
}

export function promote(game: Game, guild: Guild, member: Member, rank: Position): void {
  member.rank = rank
  tellBelonging(game, member.id)
  for (const player of present(game, guild)) player.send(ProtoId.S_681, { id: member.id, rank })
}

/** Somebody takes the leader's place, and the leader his. */
export function crown(game: Game, guild: Guild, heir: Member): void {
  const old = leaderOf(guild)
  const { rank } = heir
  if (old && old !== heir) promote(game, guild, old, rank)
  promote(game, guild, heir, Position.LEADER)
  note(game, guild, 'family_e172', nameOf(game, heir.id))
  spread(game, guild)
}

export function recordFor(guild: Guild, player: Player) {
  const { id, name: familyname, lv, money, members, notice: info } = guild
  const leader = leaderOf(guild)
  return {
    ...{ id, familyname, lv, money, info, count: members.length },
    name: leader ? nameOf(player.game, leader.id) : '',
    rank: memberOf(guild, player.id)?.rank ?? Position.MEMBER,
  }
}
/** All members learn how the guild stands now. */
export function spread(game: Game, guild: Guild): void {
  for (const player of present(game, guild)) player.send(ProtoId.S_653, recordFor(guild, player))
}

/** Writes a line into the diary. */
export function note(game: Game, guild: Guild, key: string, ...values: (string | number)[]): void {
  guild.diary = [...(guild.diary ?? []), { key, at: game.date(), values: values.map(String) }].slice(-DIARY)
}

/** Tells once in so many ms that the time has come. */
export function each(time: number): (game: Game) => boolean {
  const next = new WeakMap<Game, number>()
  return game => {
    const now = game.now()
    if (now < (next.get(game) ?? 0)) return false
    next.set(game, now + time)
    return true
  }
}

/** Until when two guilds fight each other; 0 for those at peace. */
export function warUntil(game: Game, one: Guild, other: Guild): number {
  const end = Math.max(one.wars?.[other.id] ?? 0, other.wars?.[one.id] ?? 0)
  return end > game.date() ? end : 0
}
export function areAtWar(one: Player, other: Player): boolean {
  const [ours, theirs] = [one, other].map(({ game, id }) => guildOf(game, id))
  return ours !== undefined && theirs !== undefined && warUntil(one.game, ours, theirs) > 0
}
