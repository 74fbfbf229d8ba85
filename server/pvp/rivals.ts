// Guilds of bots, founded for wars by the strongest: somebody always wants the city, too.

import { Const } from '../../src/config/enums'
import { Position } from '../../src/social/guild/positions'
import { botOf, botsBetween } from '../base/people/bots'
import { admit, found } from '../base/people/guildlife'
import { type Guild, guildOf, guildsOf, leaderOf, reservedNames } from '../base/people/guilds'
import type { Game } from '../Game'

const own = [
  { name: '铁衣盟', notice: '披铁衣，守城门。敢来夺城的，先问过我们手里的刀。' },
  { name: '沧海阁', notice: '潮起潮落，城头终有我们的旗。八十级以上，随来随战。' },
  { name: '惊雷堂', notice: '不结盟，不求和。每逢战事，惊雷先至。' },
]
for (const { name } of own) reservedNames.add(name)
const MEMBERS = 8
const LEVEL = 3
const terms = { joinLevel: 80, isReviewed: false }

/** Founded when the first war comes. Members who join another guild aren't replaced. */
export function rivalsOf(game: Game): Guild[] {
  // a player may have founded one of that name, or lead it now
  const isRival = (guild: Guild) =>
    own.some(({ name }) => name === guild.name) && botOf(game, leaderOf(guild)?.id ?? '') !== undefined
  const known = () => guildsOf(game).filter(isRival)
  const there = known()
  if (there.length) return there
  const strong = botsBetween(game, Const.NEW_PLAYER_LEVEL + 1, Number.POSITIVE_INFINITY)
  const free = strong.filter(({ id }) => !guildOf(game, id)).sort((a, b) => a.lv - b.lv)
  for (const [i, { name, notice }] of own.entries()) {
    const band = free.filter((_, k) => k % own.length === i).slice(0, MEMBERS)
    const leader = band.pop()
    if (!leader || Object.values(game.store.kept.guilds ?? {}).some(guild => guild.name === name)) continue
    const guild = found(game, name, leader.id, terms)
    Object.assign(guild, { lv: LEVEL, notice })
    for (const [k, { id }] of band.entries()) admit(game, guild, id, k ? Position.MEMBER : Position.VICE)
  }
  return known()
}
