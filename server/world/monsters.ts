// Monsters on their grounds.
import { type Spawn, spawns } from '../../content/maps/index'
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { somewhere } from '../base/dice'
import { returnsOf } from '../base/fights/lairs'
import { needRight } from '../base/rights'
import { feature } from '../feature'
import { type Cell, distance } from './cells'
import { Monster } from './Monster'
import type { Player } from './Player'
import type { Region } from './Region'

export default feature({
  opened(region) {
    for (const spawn of spawns)
      if (spawn.map === region.map && row('MonsterCfg', spawn.template))
        for (let i = 0; i < spawn.count; i++) settle(region, spawn)
  },

  killed(victim) {
    const { region } = victim
    const spawn = victim instanceof Monster && victim.spawn
    if (!spawn || !region || !spawn.back) return
    awaitBack(region, spawn, spawn.back * 1000)
  },

  requests: {
    /** Where there is something to hunt, for players who fight by themselves. */
    [ProtoId.C_38](player) {
      needRight(player, 'AllMapHangUp')
      const found = nearestMonster(player)
      return { x: found?.x ?? -1, y: found?.y ?? -1 }
    },

    /** Whose a monster's drops would be. */
    [ProtoId.C_619](player, { id }) {
      const monster = player.region?.entities.get(id)
      return monster instanceof Monster ? monster.claim : { id, name: '' }
    },
  },
})

/** Brings one to its ground as the map begins, or later: it may have fallen before the server's last end. */
export function settle(region: Region, spawn: Spawn): void {
  const left = (returnsOf(region)[spawn.template] ?? 0) - region.game.now()
  if (left > 0) awaitBack(region, spawn, left)
  else bring(region, spawn)
}
function awaitBack(region: Region, spawn: Spawn, ms: number): void {
  const isThere = () =>
    [...region.entities.values()].some(one => one instanceof Monster && one.spawn === spawn)
  // a game master may have brought back the only one
  region.after(ms, () => (spawn.count > 1 || !isThere()) && bring(region, spawn))
}
function bring(region: Region, spawn: Spawn): void {
  const { template, x, y, radius } = spawn
  let at: Cell
  let tries = 9
  do at = somewhere(region.game, { x, y }, radius)
  while (!region.isFree(at) && --tries)
  const monster = region.spawn(template, at)
  Object.assign(monster, { home: { x, y }, radius, spawn })
}

function nearestMonster(player: Player): Monster | undefined {
  let nearest: Monster | undefined
  for (const one of player.region?.entities.values() ?? [])
    if (
      one instanceof Monster &&
      one.master === one &&
      !(nearest && distance(player, nearest) <= distance(player, one))
    )
      nearest = one
  return nearest
}
