// The springs of the blessed land (洞天福地): every player there earns coins, and the holder of a spring several times as much.

import { potionAt } from '../../../content/drops'
import { ITEM } from '../../../content/items/ids'
import { coins } from '../../../content/progression'
import { placesOf, springs } from '../../../content/world/events'
import { ProtoId } from '../../../protocol/ids'
import { ATTACK_MODE } from '../../../src/config/enums'
import { broadcast } from '../../base/broadcast'
import { anyOf, randomCellNear } from '../../base/dice'
import { sharedRegion } from '../../base/fights/lairs'
import type { Share } from '../../base/goods/bag'
import { deliver } from '../../base/goods/mail'
import { addCoins } from '../../base/growth/character'
import { findOpponents } from '../../base/people/recruits'
import { runOf } from '../../base/schedule'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import { type Bot, freeSpotNear } from '../../world/Bot'
import { type Cell, distance } from '../../world/cells'
import type { Player } from '../../world/Player'
import type { Region } from '../../world/Region'
import { isBeginner } from '../../world/relations'

declare module '../../base/Role' {
  interface Role {
    /** The character's attack mode before it entered this map, where everybody may attack everybody. */
    modeBefore?: ATTACK_MODE
  }
}

/** 补天神石, the rare item of this event. */
const STONE = '100000'
/** Seconds from one gain to the next. */
const GAIN_PAUSE = 5
/** Seconds until the small springs move. */
const MOVE_PAUSE = 60
/** The coins of a gain without a spring, in minutes of hunting. */
const GAIN_MINUTES = 0.06
/** How likely a gain without a spring brings a stone: 0.04 is 4 %. */
const STONE_CHANCE = 0.04
/** The items of which each gain brings the holder of a spring one. The more often one is listed, the likelier it is. */
const finds = (level: number): string[] => [
  ...Array<string>(6).fill(potionAt(level)),
  ...Array<string>(5).fill(ITEM.manaPotion),
  ...Array<string>(4).fill(ITEM.bone),
  ITEM.spiritPearl,
  ITEM.purse,
]
/** Ms until the next bot comes for the best spring after one has fallen (see `keepRival`). */
const RIVAL_PAUSE_MS = 180_000
/** Ms after a blow for which that bot fights everybody it sees, and not only players who come to its spring. */
const ANGER_MS = 10_000
/** Within this many cells of a spring a player can use it. */
const REACH = 1
/** The number of great springs, of which the second is the best, and of small ones. */
const GREAT_SPRINGS = 3
const SMALL_SPRINGS = 8
/** The factors by which springs multiply the gains of their holders. */
const SMALL = 2
const GREAT = 3
const BEST = 4
/** The id of the effect that shows a spring, by its factor. */
const effectOf = (factor: number): string => `12940${factor}`

interface Spring extends Cell {
  /** Multiplies the gains of the holder. */
  factor: number
  holder?: Player | undefined
}
/** The springs on a copy of the map. */
interface Land {
  springs: Spring[]
  /** For how many seconds there have been players on it. */
  seconds: number
  /** The bot that holds the best spring. */
  rival?: Bot | undefined
  /** The gains of each player so far, which the panel shows. */
  won: WeakMap<Player, { money: number; stones: number }>
}
const lands = new WeakMap<Region, Land>()

/** Returns the great springs, which stay where they are, and small ones in new places. */
function withSmallSprings(region: Region, great: Spring[]): Spring[] {
  const hunts = placesOf(springs).hunts.slice(great.length)
  const small = Array.from({ length: SMALL_SPRINGS }, (_, i) => {
    const [x = 0, y = 0, radius = 0] = hunts[i % hunts.length] ?? []
    // not at the edge of the place, which may touch a wall
    return { ...randomCellNear(region.game, { x, y }, radius * 0.7), factor: SMALL }
  })
  return [...great, ...small]
}
function landOf(region: Region): Land {
  const known = lands.get(region)
  if (known) return known
  const great = placesOf(springs)
    .hunts.slice(0, GREAT_SPRINGS)
    .map(([x, y], i) => ({ x, y, factor: i === 1 ? BEST : GREAT }))
  const land = { springs: withSmallSprings(region, great), seconds: 0, won: new WeakMap() }
  lands.set(region, land)
  return land
}

const listOf = (land: Land) => ({
  list: land.springs.map(({ x, y, factor }) => ({ x, y, effect: effectOf(factor) })),
})
const factorOf = (land: Land, player: Player): number =>
  land.springs.find(({ holder }) => holder === player)?.factor ?? 1

function stateOf(game: Game, land: Land, player: Player) {
  const { money = 0, stones = 0 } = land.won.get(player) ?? {}
  return {
    time: String(Math.max(0, (runOf(game, springs.id)?.end ?? 0) - game.date())),
    list: [
      // clients know the coins by the name that they have among the rewards of tasks
      { id: 'e_AddBindMoney', count: money },
      { id: STONE, count: stones },
    ],
    lv: factorOf(land, player),
  }
}

/**
 * Finds the holder of each spring: the first player there, until he leaves or falls. Newcomers are protected from attacks, so
 * they use a spring only until another player comes.
 */
function updateHolders(region: Region, land: Land): void {
  const isThere = (spring: Spring, player?: Player) =>
    player?.region === region && !player.isDead && distance(player, spring) <= REACH
  for (const spring of land.springs) if (!isThere(spring, spring.holder)) spring.holder = undefined
  for (const spring of land.springs) {
    const { holder } = spring
    if (holder && !isBeginner(holder)) continue
    const all = land.rival ? [...region.players, land.rival] : [...region.players]
    const holdsNone = (player: Player) => factorOf(land, player) === 1
    const candidates = all.filter(player => isThere(spring, player) && holdsNone(player))
    spring.holder = candidates.find(player => !isBeginner(player)) ?? holder ?? candidates[0]
  }
}

/**
 * Sends a bot to the best spring if a player is alone on the map; all other springs are free. The bot stays there when more
 * players come.
 */
function keepRival(region: Region, land: Land): void {
  const { game, players } = region
  const { rival } = land
  if (rival) {
    // a hurrying bot fights only those who are in its way
    rival.isHurrying = game.now() - rival.hurtAt > ANGER_MS
    const mayBeReplaced = rival.isDead && game.now() - (rival.role.death?.at ?? 0) > RIVAL_PAUSE_MS
    if (players.size && !mayBeReplaced) return
    // this also ends the bot's errand, so that it goes home
    land.rival = undefined
  }
  // newcomers can't be attacked, so there is no use in a rival
  const [player, other] = players
  if (!player || other || isBeginner(player)) return
  const [bot] = findOpponents(game, player.lv, 1)
  const best = land.springs.find(({ factor }) => factor === BEST)
  if (!bot || !best) return
  land.rival = bot
  // a bot with a camp fights players
  bot.camp = springs.id
  bot.isHurrying = true
  bot.errand = { isNeeded: () => lands.get(region) === land && land.rival === bot, goal: () => best }
  region.put(bot, freeSpotNear(region, best))
}

function reward(game: Game, land: Land, player: Player): void {
  const factor = factorOf(land, player)
  const won = land.won.get(player) ?? { money: 0, stones: 0 }
  land.won.set(player, won)
  const money = coins(GAIN_MINUTES * factor, player.lv)
  addCoins(player, 'bindMoney', money)
  won.money += money
  const item = factor > 1 && anyOf(game, finds(player.lv))
  const stones = game.settings.random() < STONE_CHANCE * factor ? 1 : 0
  won.stones += stones
  const things: Share[] = []
  if (item) things.push([item, 1])
  if (stones) things.push([STONE, 1])
  if (things.length) deliver(player, { title: '洞天福地', text: 'mail_springs', things })
  player.send(ProtoId.S_123, stateOf(game, land, player))
}

export default feature({
  everySecond(game) {
    const region = sharedRegion(game, springs.map)
    if (!region || !runOf(game, springs.id)) return
    const land = landOf(region)
    keepRival(region, land)
    if (!region.players.size) return
    land.seconds++
    updateHolders(region, land)
    if (land.seconds % GAIN_PAUSE === 0)
      for (const player of region.players) if (!player.isDead) reward(game, land, player)
    if (land.seconds % MOVE_PAUSE) return
    land.springs = withSmallSprings(region, land.springs.slice(0, GREAT_SPRINGS))
    broadcast(region.players, ProtoId.S_122, listOf(land))
  },
  ends(game, id) {
    const region = id === springs.id && sharedRegion(game, springs.map)
    if (region) lands.delete(region)
  },

  /** Sets the attack mode to everybody on this map, and back to the former one elsewhere. */
  arrived(player) {
    const { role } = player
    const isHere = player.place.map === springs.map
    const isSet = role.modeBefore !== undefined
    if (isHere === isSet) return
    const mode = isHere ? ATTACK_MODE.ALL : (role.modeBefore ?? ATTACK_MODE.PEACE)
    if (isHere) role.modeBefore = role.attackMode ?? ATTACK_MODE.PEACE
    else delete role.modeBefore
    role.attackMode = mode
    player.send(ProtoId.S_610, { mode })
  },

  requests: {
    /** The places of the springs. */
    [ProtoId.C_122]: ({ region }) => (region?.map === springs.map ? listOf(landOf(region)) : { list: [] }),
    /** The player's gains so far, and the factor of his spring. */
    [ProtoId.C_123](player) {
      const { region, game } = player
      return region?.map === springs.map ? stateOf(game, landOf(region), player) : {}
    },
  },
})
