// The boss finder: the state of the bosses of all maps, which ones a player follows, and the wanderers, bosses who appear
// once enough monsters of a kind have been killed.
import { arrivalOf } from '../../content/bosses/lairs'
import { spawns } from '../../content/maps/spawns'
import { findRow, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { announceAll, atPlace } from '../base/announce'
import { monstersOn, reportOf, returnsOf, sharedRegion } from '../base/fights/lairs'
import { notify } from '../base/people/someone'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import type { Game } from '../Game'
import { BOSS, Monster } from '../world/Monster'
import type { Region } from '../world/Region'
import { needSystem } from '../world/rules'
import { MAP_LEVEL, reportHidden } from './hidden'

declare module '../base/Role' {
  interface Role {
    /** The groups of bosses that the character follows, by their sub-category. */
    followedBosses?: Record<number, number[]>
    /** How often the character has been shown the hint that bosses strike where the ground is red. */
    caught?: number
  }
}
declare module '../disk/Store' {
  interface Kept {
    /** Kills that count towards a wanderer, by its map; those for the map's second one have `_2` after the map's id. */
    hunted?: Record<string, number>
  }
}

const SYSTEM = 'so_xuanshangBOSS'
/** How often a player is shown the hint about red ground. */
const MOST_HINTS = 5
/** Ms from one such hint to the next. */
const HINT_PAUSE = 10_000
/** The key in `player.readyAt` for the end of that pause. */
const HINT = 'mark'

const groupsOf = (tabType: number, subType: number) =>
  table('BossgroupCfg').filter(group => group.tabType === tabType && group.subType === subType)

/** Notifies players who follow a boss that it has respawned. */
function tellReturn(game: Game, map: string, monster: string): void {
  // several pages may list the boss, each in a group of its own
  const groups = table('TJBossCfg').flatMap(({ mapId, bossId, groupId }) =>
    mapId === map && bossId === monster ? (findRow('BossgroupCfg', groupId) ?? []) : [],
  )
  const name = groups[0]?.bossName ?? ''
  const place = findRow('MapCfg', map)?.name ?? ''
  for (const player of game.players.values())
    if (groups.some(({ id, subType }) => player.role.followedBosses?.[subType]?.includes(Number(id))))
      notify(player, 'e_boss_back', name, place)
}

/** The wanderers of a map: how many kills of which monster summon each, and the key in `hunted` that counts them. */
function wanderersOf(map: string) {
  const row = findRow('ChongZhiBossCfg', map)
  return [
    { id: row?.freshBoosA, count: row?.freshCountA ?? 0, prey: row?.preyA, counter: map },
    { id: row?.freshBossB, count: row?.freshCountB ?? 0, prey: row?.preyB, counter: `${map}_2` },
  ]
}

/** Counts the death of a monster towards a wanderer, who appears with the last one. */
function countPrey(region: Region, fallen: string): void {
  const { game, map } = region
  const wanderer = wanderersOf(map).find(({ prey }) => prey === fallen)
  // private copies of a map have no wanderers
  if (!wanderer?.id || region.owner) return
  if (monstersOn(region).some(monster => monster.row.id === wanderer.id)) return
  const hunted = (game.store.kept.hunted ??= {})
  const count = (hunted[wanderer.counter] ?? 0) + 1
  const isDue = count >= wanderer.count
  hunted[wanderer.counter] = isDue ? 0 : count
  if (!isDue) return
  const [x, y] = findRow('MonsterCfg', wanderer.id)?.mapPoints?.[0] ?? [0, 0]
  const boss = region.spawn(wanderer.id, { x, y })
  for (const player of region.players) notify(player, 'e_boss_comes', boss.row.name)
  announceAll(game, arrivalOf(boss.row.id), boss.row.id, boss.lv, ...atPlace(map, boss))
  tellReturn(game, map, boss.row.id)
}

export default feature({
  killed(victim) {
    const { region } = victim
    if (!region || !(victim instanceof Monster)) return
    const { spawn, row } = victim
    if (spawn?.back && victim.isBoss) returnsOf(region)[row.id] = region.game.now() + spawn.back * 1000
    countPrey(region, row.id)
  },

  /** Shows a player whom a boss strikes on red ground what that means, the first few times. */
  marked(player) {
    const { role, readyAt, game } = player
    const { caught = 0 } = role
    // one blow may hit several red cells
    if (caught >= MOST_HINTS || (readyAt.get(HINT) ?? 0) > game.now()) return
    readyAt.set(HINT, game.now() + HINT_PAUSE)
    role.caught = caught + 1
    notify(player, 'e_boss_mark')
  },

  /** Forgets the respawn times that have passed, and notifies the followers of those bosses. */
  everySecond(game) {
    const now = game.now()
    for (const [map, fallen] of Object.entries(game.store.kept.returns ?? {}))
      for (const [monster, back] of Object.entries(fallen)) {
        if (back > now) continue
        delete fallen[monster]
        tellReturn(game, map, monster)
      }
  },

  requests: {
    /** The bosses of the player's map, for its minimap. */
    [ProtoId.C_467]({ region, game }, { id: regionId }) {
      if (!region || region.id !== regionId) return { list: [] }
      const alive = new Set(monstersOn(region).map(({ row }) => row.id))
      const bosses = table('MapMiniCfg').flatMap(({ mapId, refreshmonsterId }) =>
        mapId === region.map && refreshmonsterId ? refreshmonsterId : [],
      )
      return {
        list: bosses.map(id => ({
          id,
          isAlive: alive.has(id) ? 1 : 0,
          left: Math.max(0, (returnsOf(region)[id] ?? 0) - game.now()),
        })),
      }
    },

    /** A page of the boss finder: the state of its bosses, and the kills towards its wanderers. */
    [ProtoId.C_103](player, { tabType, subType }) {
      needSystem(player, SYSTEM)
      const { game } = player
      const groups = new Set(groupsOf(tabType, subType).map(({ id }) => Number(id)))
      const bosses = table('TJBossCfg').filter(({ groupId }) => groups.has(groupId))
      const maps = new Set(bosses.map(({ mapId }) => mapId))
      return {
        list: bosses.map(boss => reportHidden(player, boss) ?? reportOf(game, boss)),
        killList: table('ChongZhiBossCfg')
          .filter(({ id }) => maps.has(id))
          .map(({ id }) => {
            const [first = 0, second = 0] = wanderersOf(id).map(
              ({ counter }) => game.store.kept.hunted?.[counter],
            )
            return { map: id, first, second }
          }),
        guishuCount: MAP_LEVEL,
      }
    },

    /** How many bosses are alive on each map of a type. */
    [ProtoId.C_104](player, { type }) {
      needSystem(player, SYSTEM)
      const { game } = player
      const bossesOn = (map: string): number => {
        const region = sharedRegion(game, map)
        // bosses without a `spawn` are wanderers, and don't count: nobody is sent to a map because of them alone
        if (region) return monstersOn(region).filter(monster => monster.isBoss && monster.spawn).length
        // no player has been there since the server started: all are alive but those that are still to respawn
        const fallen = returnsOf({ game, map })
        return spawns.filter(
          ({ map: on, template }) =>
            on === map && (findRow('MonsterCfg', template)?.quality ?? 0) >= BOSS && !fallen[template],
        ).length
      }
      return {
        list: table('MapCfg')
          .filter(map => map.monsterTypes?.includes(type))
          .map(({ id }) => ({ id, count: bossesOn(id) })),
      }
    },

    /** The groups that the player follows. */
    [ProtoId.C_115]({ role }, { subType }) {
      return { list: role.followedBosses?.[subType] ?? [] }
    },

    /** Follows a group, or stops following it. */
    [ProtoId.C_114](player, { subType, groupId }) {
      needSystem(player, SYSTEM)
      if (findRow('BossgroupCfg', groupId)?.subType !== subType) throw new Refusal('e_fail')
      const { role } = player
      const before = role.followedBosses?.[subType] ?? []
      const list = before.includes(groupId) ? before.filter(id => id !== groupId) : [...before, groupId]
      role.followedBosses = { ...role.followedBosses, [subType]: list }
      return { list }
    },
  },
})
