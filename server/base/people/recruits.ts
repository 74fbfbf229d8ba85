// Finds players and bots who are free to join a fight.
import { findRow } from '../../../content/tables'
import { Const } from '../../../src/config/enums'
import type { Game } from '../../Game'
import type { Bot } from '../../world/Bot'
import type { Player } from '../../world/Player'
import { contestOf } from '../fights/Contest'
import { botOf, botsBetween } from './bots'
import type { Guild } from './guilds'
import { isOnline } from './someone'
import { strangersBetween } from './strangers'

/**
 * Ranges of levels in which bots are searched, one after the other until there are enough: the number of levels below
 * and above the wanted one.
 */
const helperRanges = [
  [8, 3],
  [25, 3],
  [60, 3],
  [250, 3],
] as const
const opponentRanges = [
  [0, 12],
  [0, 40],
  [0, 250],
] as const

/** Whether a player is in a contest, or on a map from which he can't be called away. */
export const isBound = ({ camp, place }: Player): boolean =>
  camp !== undefined || findRow('MapCfg', place.map)?.canFlyOut === 0
/** Whether a player is on his way to a contest on another server, which takes a moment. */
const isUnderway = (player: Player): boolean => contestOf(player)?.isOver === false
/** Whether a player can be taken to a fight from where he is. */
export const mayBeCalled = (player: Player): boolean =>
  player.region !== undefined && isOnline(player) && !player.isDead && !isBound(player) && !isUnderway(player)
/** Why a player can't be called to a fight, worded for `reader`. */
export function busyFor(reader: Player, player: Player): [who: string, why: string] {
  const name = player === reader ? '您' : player.role.name
  if (!isOnline(player) || !player.link?.isOpen) return [name, '已掉线']
  if (isBound(player)) return [name, `正在“${findRow('MapCfg', player.place.map)?.name}”中`]
  return [name, player.isDead ? '已倒下' : '正在赶路']
}

/** Whether a bot has nothing else to do. */
export const isIdle = ({ helpedPlayer, role, isDead, camp, errand }: Bot): boolean =>
  !helpedPlayer && !role.team && !isDead && camp === undefined && (!errand || errand.isLeisure === true)

/** Up to `count` idle bots, those nearest to the level first. */
function findIdleBots(
  game: Game,
  lv: number,
  count: number,
  spans: readonly (readonly [below: number, above: number])[],
  isTaken = (_id: string) => false,
): Bot[] {
  let bots: Bot[] = []
  for (const [below, above] of spans) {
    bots = botsBetween(game, lv - below, lv + above).filter(bot => isIdle(bot) && !isTaken(bot.id))
    if (bots.length >= count) break
  }
  const difference = (bot: Bot) => Math.abs(bot.lv - lv)
  return bots.sort((a, b) => difference(a) - difference(b)).slice(0, count)
}

/** Finds bots to fight beside players. Those below the level are raised to it. */
export function recruit(game: Game, lv: number, count: number, isTaken?: (id: string) => boolean): Bot[] {
  const bots = findIdleBots(game, lv, count, helperRanges, isTaken)
  for (const bot of bots) if (bot.lv < lv) bot.raiseTo(lv)
  return bots
}

/** Makes a bot as strong as a player of that level, and removes the protection of beginners. */
export function matchLevel(bot: Bot, lv: number): void {
  if (bot.lv <= Const.NEW_PLAYER_LEVEL) bot.raiseTo(Const.NEW_PLAYER_LEVEL + 1)
  bot.errandLevel = lv
}

/** The idle bots of a guild, each made as strong as a player of that level. */
export function findGuildBots(game: Game, { members }: Guild, lv: number): Bot[] {
  const bots = members.flatMap(({ id }) => botOf(game, id) ?? []).filter(isIdle)
  for (const bot of bots) matchLevel(bot, lv)
  return bots
}

/**
 * Finds bots for fights between players. They are above the levels at which beginners can't be harmed, but no stronger
 * than a player of level `lv`.
 */
export function findOpponents(
  game: Game,
  lv: number,
  count: number,
  isTaken?: (id: string) => boolean,
): Bot[] {
  const bots = findIdleBots(game, Math.max(lv, Const.NEW_PLAYER_LEVEL + 1), count, opponentRanges, isTaken)
  for (const bot of bots) matchLevel(bot, lv)
  return bots
}

/** Strangers can be up to this many levels above the wanted one. */
const SPAN = 12
/** Finds bots of other servers for fights between players, if possible all from one server. */
export function findForeignOpponents(
  game: Game,
  lv: number,
  count: number,
  isTaken = (_id: string) => false,
): Bot[] {
  const from = Math.max(lv, Const.NEW_PLAYER_LEVEL + 1)
  const bots: Bot[] = []
  if (count > 0)
    for (const bot of strangersBetween(game, from, from + SPAN)) {
      if (!isIdle(bot) || isTaken(bot.id)) continue
      matchLevel(bot, lv)
      if (bots.push(bot) >= count) break
    }
  return bots
}
