// The rivals: guilds of strong bots, so that players always have opponents in the wars of guilds.

import { Const } from '../../src/config/enums'
import { Position } from '../../src/social/guild/positions'
import { botOf, botsBetween } from '../base/people/bots'
import { addMember, foundGuild } from '../base/people/guildlife'
import { type Guild, guildOf, guildsOf, isGuildName, leaderOf, reservedNames } from '../base/people/guilds'
import type { Game } from '../Game'

const rivalGuilds = [
  { name: '铁衣盟', notice: '披铁衣，守城门。敢来夺城的，先问过我们手里的刀。' },
  { name: '沧海阁', notice: '潮起潮落，城头终有我们的旗。八十级以上，随来随战。' },
  { name: '惊雷堂', notice: '不结盟，不求和。每逢战事，惊雷先至。' },
]
for (const { name } of rivalGuilds) reservedNames.add(name)
/** Bots in each of these guilds, and its level. */
const MEMBERS = 8
const LEVEL = 3
const terms = { joinLevel: 80, isReviewed: false }

/** The rivals. They are founded as the first war begins; members who join another guild later aren't replaced. */
export function rivalsOf(game: Game): Guild[] {
  // a guild of that name that a player leads isn't a rival
  const isRival = (guild: Guild) =>
    rivalGuilds.some(({ name }) => name === guild.name) &&
    botOf(game, leaderOf(guild)?.id ?? '') !== undefined
  const findRivals = () => guildsOf(game).filter(isRival)
  const existing = findRivals()
  if (existing.length) return existing
  const strong = botsBetween(game, Const.NEW_PLAYER_LEVEL + 1, Number.POSITIVE_INFINITY)
  const free = strong.filter(({ id }) => !guildOf(game, id)).sort((a, b) => a.lv - b.lv)
  for (const [i, { name, notice }] of rivalGuilds.entries()) {
    const members = free.filter((_, k) => k % rivalGuilds.length === i).slice(0, MEMBERS)
    // the strongest one leads
    const leader = members.pop()
    if (!leader || isGuildName(game, name)) continue
    const guild = foundGuild(game, name, leader.id, terms)
    Object.assign(guild, { lv: LEVEL, notice })
    for (const [k, { id }] of members.entries())
      addMember(game, guild, id, k ? Position.MEMBER : Position.VICE)
  }
  return findRivals()
}
