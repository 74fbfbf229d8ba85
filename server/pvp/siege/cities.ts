// The owners of the two cities for which sieges are held, and the offices there.
import type { WarTitle } from '../../../content/character/titles'
import { realmSiege, siege, type War } from '../../../content/pvp/wars'
import { ProtoId } from '../../../protocol/ids'
import { broadcast } from '../../base/broadcast'
import { daysLeft, lendTitle, loseTitle } from '../../base/growth/titles'
import { type Guild, guildNamed, leaderOf, memberOf } from '../../base/people/guilds'
import { findCharacter, notify } from '../../base/people/someone'
import type { Game } from '../../Game'

interface City {
  /** The id of the guild that holds it, and how many sieges that has won in a row. */
  guild: string
  wins: number
  /** The ids of the officers, the lord's first; empty where an office is free. */
  offices: string[]
}
declare module '../../disk/Store' {
  interface Kept {
    /** The cities, by the id of the war in which guilds fight for them. */
    cities?: Record<string, City>
  }
}

/** The number of offices: that of the lord, and those that he gives to members of his guild. */
export const OFFICES = 5
/** Days for which an officer's title is given; it is renewed while he holds the office. */
const TITLE_DAYS = 7

const cityOf = ({ store }: Game, { id }: War): City | undefined => store.kept.cities?.[id]
export const ownerOf = (game: Game, war: War): Guild | undefined =>
  guildNamed(game, cityOf(game, war)?.guild ?? '')

/** The ids of the current officers: only members of the guild. If the lord has left it, its leader succeeds him. */
export function officersOf(game: Game, war: War): string[] {
  const guild = ownerOf(game, war)
  const { offices = [] } = cityOf(game, war) ?? {}
  if (!guild) return []
  const all = Array.from({ length: OFFICES }, (_, i) => offices[i] ?? '')
  const [lord = '', ...others] = all.map(id => (memberOf(guild, id) ? id : ''))
  const currentLord = lord || (leaderOf(guild)?.id ?? '')
  // a new lord gives up his former office
  return [currentLord, ...others.map(id => (id === currentLord ? '' : id))]
}

/** The message about a city: its guild, and the first officers with their figures. */
export function cityMessage(game: Game, war: War, offices = OFFICES) {
  const list = officersOf(game, war)
    .slice(0, offices)
    .map(id => {
      const officer = id ? findCharacter(game, id) : undefined
      if (!officer) return {}
      const { entry } = officer.sight()
      // the windows of sieges show the server's id and the name with "_" between them
      return { ...entry, name: officer.fullName.replace('.', '_') }
    })
  return { familyName: ownerOf(game, war)?.name ?? '', count: cityOf(game, war)?.wins ?? 0, list }
}

/** The titles of the lord and of the other officers, by the id of the war. */
const titles: Record<string, readonly [lord: WarTitle, others?: WarTitle]> = {
  [siege.id]: ['sbk001', 'sbk002'],
  [realmSiege.id]: ['vip001'],
}
const titleOf = ({ id }: War, office: number): WarTitle | undefined => titles[id]?.[office ? 1 : 0]

/** Gives officers their titles, and takes those of former officers. */
export function updateOffices(game: Game, war: War, former = cityOf(game, war)?.offices ?? []): void {
  const city = cityOf(game, war)
  if (!city) return
  const offices = officersOf(game, war)
  const wears = (id: string, title: WarTitle) =>
    offices.some((other, office) => other === id && titleOf(war, office) === title)
  for (const [office, id] of former.entries()) {
    const title = titleOf(war, office)
    const player = id && title && !wears(id, title) ? findCharacter(game, id) : undefined
    if (title && player?.role.titles?.[title]) loseTitle(player, title)
  }
  for (const [office, id] of offices.entries()) {
    const title = titleOf(war, office)
    const player = id && title ? findCharacter(game, id) : undefined
    // a title must not expire before the next siege, whenever that is held
    if (title && player && daysLeft(player, title) < 1) lendTitle(player, title, TITLE_DAYS)
  }
  if (offices.some((id, office) => id !== (city.offices[office] ?? ''))) city.offices = offices
}

/** Gives the city to the guild that has won it. Its leader becomes the lord, and all other offices are free. */
export function conquer(game: Game, war: War, guild: Guild): void {
  const { kept } = game.store
  const old = cityOf(game, war)
  const lord = leaderOf(guild)?.id ?? ''
  const wins = old?.guild === guild.id ? old.wins + 1 : 1
  const former = old?.offices ?? []
  kept.cities = { ...kept.cities, [war.id]: { guild: guild.id, wins, offices: [lord] } }
  updateOffices(game, war, former)
  // a lord who has won again also gets the full time, not only one whose title has nearly ended
  const title = titleOf(war, 0)
  const player = findCharacter(game, lord)
  if (title && player) lendTitle(player, title, TITLE_DAYS)
}

/** Gives an office to a member of the guild that holds the city. */
export function appoint(game: Game, war: War, office: number, id: string): void {
  const city = cityOf(game, war)
  if (!city) return
  const former = officersOf(game, war)
  city.offices = former.with(office, id)
  updateOffices(game, war, former)
  const player = game.players.get(id)
  if (player) notify(player, 'e_war_general')
}

/** When two guilds merge, passes the cities of the one to the other. */
export function passCities(game: Game, from: Guild, to: Guild): void {
  const won = Object.values(game.store.kept.cities ?? {}).filter(({ guild }) => guild === from.id)
  for (const city of won) city.guild = to.id
  if (won.length) sendOwner(game, siege)
}

/** Sends everybody the guild that holds the city, since clients mark its members. */
export function sendOwner(game: Game, war: War): void {
  const id = ownerOf(game, war)?.id ?? ''
  broadcast(game.players.values(), ProtoId.S_105, { id })
  // the lord also gets the list of offices, which he can give away
  game.players.get(officersOf(game, war)[0] ?? '')?.send(ProtoId.S_108, cityMessage(game, war))
}
