// The monsters that live on the maps, and their return after death.
import { type Spawn, spawns } from '../../content/maps/spawns'
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { randomCellNear } from '../base/dice'
import { returnsOf } from '../base/fights/lairs'
import { needRight } from '../base/rights'
import { feature } from '../feature'
import { type Cell, distance } from './cells'
import { Monster } from './Monster'
import type { Player } from './Player'
import type { Region } from './Region'

export default feature({
  mapOpened(region) {
    for (const spawn of spawns)
      if (spawn.map === region.map && findRow('MonsterCfg', spawn.template))
        for (let i = 0; i < spawn.count; i++) settle(region, spawn)
  },

  killed(victim) {
    const { region } = victim
    const spawn = victim instanceof Monster && victim.spawn
    if (!spawn || !region || !spawn.back) return
    awaitBack(region, spawn, spawn.back * 1000)
  },

  requests: {
    /** The nearest monster on the map, for players who hunt automatically. */
    [ProtoId.C_38](player) {
      needRight(player, 'AllMapHangUp')
      const monster = nearestMonster(player)
      return { x: monster?.x ?? -1, y: monster?.y ?? -1 }
    },

    /** The owner of a monster, who gets its drops. */
    [ProtoId.C_619](player, { id }) {
      const monster = player.region?.entities.get(id)
      return monster instanceof Monster ? monster.claim : { id, name: '' }
    },
  },
})

/**
 * Puts a monster of a spawn on the map. A boss that died not long ago only returns when it is due, even after a restart
 * of the server: `bosses/jzboss.ts` saves that time. Other monsters are there at once.
 */
export function settle(region: Region, spawn: Spawn): void {
  const left = (returnsOf(region)[spawn.template] ?? 0) - region.game.now()
  if (left > 0) awaitBack(region, spawn, left)
  else bring(region, spawn)
}

/** Brings a monster back after a number of ms. */
function awaitBack(region: Region, spawn: Spawn, ms: number): void {
  const isThere = () =>
    [...region.entities.values()].some(entity => entity instanceof Monster && entity.spawn === spawn)
  // a game master may already have brought back a spawn's only monster
  region.after(ms, () => {
    if (spawn.count > 1 || !isThere()) bring(region, spawn)
  })
}

/** Puts a monster on a free cell of its area. */
function bring(region: Region, spawn: Spawn): void {
  const { template, x, y, radius } = spawn
  let cell: Cell
  let triesLeft = 9
  do cell = randomCellNear(region.game, { x, y }, radius)
  while (!region.isFree(cell) && --triesLeft)
  const monster = region.spawn(template, cell)
  Object.assign(monster, { home: { x, y }, radius, spawn })
}

function nearestMonster(player: Player): Monster | undefined {
  let nearest: Monster | undefined
  for (const entity of player.region?.entities.values() ?? [])
    if (
      entity instanceof Monster &&
      // not a creature that a player has summoned
      entity.master === entity &&
      !(nearest && distance(player, nearest) <= distance(player, entity))
    )
      nearest = entity
  return nearest
}
