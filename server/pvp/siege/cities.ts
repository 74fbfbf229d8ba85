// Who holds the city, and its offices.
import type { warTitles } from '../../../content/titles'
import type { War } from '../../../content/wars'
import { ProtoId } from '../../../protocol/ids'
import type { Game } from '../../Game'
import { type Guild, guildNamed, leaderOf, memberOf } from '../../guilds'
import { someone } from '../../people'
import { lendTitle, loseTitle } from '../../titles'

interface City {
  /** The guild that holds it, and how many sieges it has won in a row. */
  guild: string
  wins: number
  /** Who holds each office, its lord first. */
  offices: string[]
}
declare module '../../Store' {
  interface Kept {
    /** By the war that is about them. */
    cities?: Record<string, City>
  }
}

/** The lord's, and those that he gives away. */
export const OFFICES = 5
/** Until the next siege, in days. */
const WEEK = 7

const cityOf = ({ store }: Game, { id }: War): City | undefined => store.kept.cities?.[id]
export const ownerOf = (game: Game, war: War): Guild | undefined =>
  guildNamed(game, cityOf(game, war)?.guild ?? '')

/** Offices are for members. Who leads the guild is its lord when the old one has left. */
export function officersOf(game: Game, war: War): string[] {
  const guild = ownerOf(game, war)
  const { offices = [] } = cityOf(game, war) ?? {}
  if (!guild) return []
  const all = Array.from({ length: OFFICES }, (_, i) => offices[i] ?? '')
  const [lord = '', ...others] = all.map(id => (memberOf(guild, id) ? id : ''))
  return [lord || (leaderOf(guild)?.id ?? ''), ...others]
}

/** What is told of it: its guild, and those who hold its offices as everybody sees them. */
export function cityMessage(game: Game, war: War, offices = OFFICES) {
  const list = officersOf(game, war)
    .slice(0, offices)
    .map(id => {
      const officer = id ? someone(game, id) : undefined
      if (!officer) return {}
      const { entry } = officer.sight()
      return { ...entry, name: officer.fullName.replace('.', '_') }
    })
  return { familyName: ownerOf(game, war)?.name ?? '', count: cityOf(game, war)?.wins ?? 0, list }
}

type TitleId = keyof typeof warTitles
function honour(game: Game, id: string, title: TitleId): void {
  const player = someone(game, id)
  if (player) lendTitle(player, title, WEEK)
}
function dishonour(game: Game, id: string, title: TitleId): void {
  const player = someone(game, id)
  if (player?.role.titles?.[title]) loseTitle(player, title)
}

/** A guild has won it. Its leader is the lord; those who held offices are ordinary people again. */
export function conquer(game: Game, war: War, guild: Guild, titles: readonly [TitleId, TitleId?]): void {
  const { kept } = game.store
  const old = cityOf(game, war)
  const lord = leaderOf(guild)?.id ?? ''
  for (const [i, id] of (old?.offices ?? []).entries()) {
    const title = titles[i ? 1 : 0]
    if (id && title && (i || id !== lord)) dishonour(game, id, title)
  }
  const wins = old?.guild === guild.id ? old.wins + 1 : 1
  kept.cities = { ...kept.cities, [war.id]: { guild: guild.id, wins, offices: [lord] } }
  if (lord) honour(game, lord, titles[0])
}

export function appoint(game: Game, war: War, office: number, id: string, title: TitleId): void {
  const city = cityOf(game, war)
  if (!city) return
  const offices = officersOf(game, war)
  offices[office] = id
  city.offices = offices
  honour(game, id, title)
}

/** Whose members are marked as those of the city. */
export function tellOwner(game: Game, war: War): void {
  const strValue = ownerOf(game, war)?.id ?? ''
  for (const player of game.players.values()) player.send(ProtoId.S_105, { strValue })
  // its lord has offices to give away
  game.players.get(officersOf(game, war)[0] ?? '')?.send(ProtoId.S_108, cityMessage(game, war))
}
