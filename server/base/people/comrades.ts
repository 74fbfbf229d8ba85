// Bots that help players in fights: on a guild's maps those of the guild, and at events any idle ones.
import { guildMaps } from '../../../content/social/guildHunts'
import { goldenTree, treasureHunt, worldBoss } from '../../../content/world/events'
import { feature } from '../../feature'
import type { Bot } from '../../world/Bot'
import { mayStand } from '../../world/door'
import { entrance, home } from '../../world/maps'
import type { Player } from '../../world/Player'
import type { Region } from '../../world/Region'
import { travel } from '../../world/travel'
import { perGame } from '../perGame'
import { botOf, runSoon } from './bots'
import { guildOf, needGuild } from './guilds'
import { isIdle, recruit } from './recruits'
import { isOnline, notify } from './someone'

/** Maps of events where all players are on the same side. */
const events: readonly string[] = [goldenTree.map, treasureHunt.map, worldBoss.map]
/** Bots come until this many are there: members on a map of their guild, any characters at an event. */
const PARTY = 4
/** Bots more than this many levels above a player don't help him. */
const ABOVE = 10

/** Weaker bots are raised to this level when they help a player: one below his. */
const helperLevel = ({ lv }: Player): number => lv - 1

/** The bots that accompany somebody now. */
const helpersOf = perGame(() => new Set<Bot>())

/** The region where a player has called for help. */
const callers = new WeakMap<Player, Region>()

/** Whether a player is online and on a map where bots help him. */
const getsHelp = (player: Player | undefined): boolean =>
  player?.region !== undefined &&
  isOnline(player) &&
  ([...guildMaps, ...events].includes(player.region.map) || callers.get(player) === player.region)

/** Calls bots to the player's region. They stay as long as he does. */
export function callComrades(player: Player): void {
  if (player.region) callers.set(player, player.region)
  runSoon(player.game, () => sendHelpers(player))
}

/** Idle bots of the player's guild, up to the size of a party. */
export function comradesFor({ game, region, lv, id, place }: Player): Bot[] {
  const guild = guildOf(game, id)
  if (!guild) return []
  const bots = guild.members.flatMap(member => botOf(game, member.id) ?? [])
  const charactersHere = guild.members.filter(
    member => (game.players.get(member.id) ?? botOf(game, member.id))?.region === region,
  )
  const room = PARTY - charactersHere.length
  const free = bots.filter(bot => isIdle(bot) && bot.lv <= lv + ABOVE && mayStand(bot, place))
  return free.slice(0, Math.max(0, room))
}

/** Idle bots of any guild, if few characters are there. */
function othersFor(player: Player): Bot[] {
  const { game, region } = player
  const helpers = [...helpersOf(game)].filter(bot => bot.region === region).length
  const present = helpers + (region?.players.size ?? 0)
  return recruit(game, helperLevel(player), Math.max(0, PARTY - present))
}

/** Sends bots to a player, as long as he still needs help where he is. */
function sendHelpers(player: Player): void {
  const { game, place } = player
  if (!getsHelp(player)) return
  for (const bot of events.includes(place.map) ? othersFor(player) : comradesFor(player)) {
    bot.accompany(player, helperLevel(player))
    helpersOf(game).add(bot)
  }
}

export default feature({
  admits(player, { map }) {
    if (guildMaps.includes(map) && !player.isBot) needGuild(player)
    return undefined
  },
  arrived(player) {
    // a call ends when the caller goes elsewhere
    if (callers.get(player) !== player.region) callers.delete(player)
    if (!player.isBot && getsHelp(player)) runSoon(player.game, () => sendHelpers(player))
  },
  everySecond(game) {
    // players who have left their guild have to leave its maps
    for (const player of game.players.values())
      if (guildMaps.includes(player.place.map) && !player.isDead && !guildOf(game, player.id)) {
        notify(player, 'e_family_none')
        travel(player, player.role.back ?? entrance(home))
      }
    for (const bot of helpersOf(game)) {
      if (!bot.role.team && getsHelp(bot.helpedPlayer)) {
        bot.follow()
        continue
      }
      helpersOf(game).delete(bot)
      // a bot in a team follows its team instead
      if (!bot.role.team) bot.accompany(undefined)
    }
  },
})
