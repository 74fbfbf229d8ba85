// Collecting herbs, ore and chests.
import { type Spawn, spawns } from '../../content/maps/spawns'
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { broadcast } from '../base/broadcast'
import { randomCellNear } from '../base/dice'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { type Cell, distance } from '../world/cells'
import type { Player } from '../world/Player'
import type { Region } from '../world/Region'
import { Thing } from '../world/Thing'
import { rollDrops } from './drops'

declare module '../feature' {
  interface Feature {
    /** Throws a `Refusal` if the player mustn't collect a thing. `id` is its row in `CollectCfg`. */
    collects?(player: Player, id: string, thing: Thing): void
  }
}

/** Maximum distance in cells: right next to it, and one more cell because the server's position may lag behind. */
const MAX_DISTANCE = 2
/** Ms by which the client may report the end too early. */
const TIME_TOLERANCE = 300

/** The thing that each player is collecting, and the time at which he began. */
const collecting = new WeakMap<Player, { thing: Thing; since: number }>()

export default feature({
  mapOpened(region) {
    for (const spawn of spawns)
      if (spawn.map === region.map && findRow('CollectCfg', spawn.template))
        for (let i = 0; i < spawn.count; i++) addCollectible(region, spawn)
  },

  requests: {
    [ProtoId.C_468](player, { id }) {
      const thing = findCollectible(player, id)
      const { time } = thing
      collecting.set(player, { thing, since: player.game.now() })
      if (time) broadcast(player.watchers, ProtoId.S_471, { chrId: player.id, time, x: thing.x, y: thing.y })
      return { time }
    },
    [ProtoId.C_469]: (player, { id }) => collect(player, id),
    [ProtoId.C_470](player) {
      if (collecting.delete(player)) broadcast(player.watchers, ProtoId.S_470, { id: player.id })
    },
  },
})

/** Puts a new collectible on the map, in the area of its spawn. */
export function addCollectible(region: Region, spawn: Spawn): Thing | undefined {
  const kind = findRow('CollectCfg', spawn.template)
  const thing = kind && new Thing(kind, spawn)
  if (thing) region.put(thing, findFreeCell(region, spawn))
  return thing
}

/** The wanted distance between two collectibles, in cells. */
const SPACING = 4
/** The number of random cells to try. */
const ATTEMPTS = 24

/** A random free cell in the area of a spawn, as far as possible from other collectibles. */
function findFreeCell(region: Region, spawn: Spawn): Cell {
  const range = { x: SPACING, y: SPACING }
  const distanceToOthers = (cell: Cell) =>
    Math.min(
      SPACING,
      ...region.near(cell, range).flatMap(other => (other instanceof Thing ? distance(cell, other) : [])),
    )
  const cells = Array.from({ length: ATTEMPTS }, () => randomCellNear(region.game, spawn, spawn.radius))
  const freeCells = cells.filter(cell => !region.grid.isBlocked(cell.x, cell.y))
  return freeCells.toSorted((a, b) => distanceToOthers(b) - distanceToOthers(a))[0] ?? spawn
}

function findCollectible(player: Player, id: string): Thing {
  const thing = player.region?.entities.get(id)
  if (player.isDead) throw new Refusal('e_dead')
  if (!(thing instanceof Thing)) throw new Refusal('e_taken')
  if (distance(player, thing) > MAX_DISTANCE) throw new Refusal('e_far')
  for (const { collects } of player.game.features.all) collects?.(player, thing.row.id, thing)
  return thing
}

/** Finishes collecting, and drops the contents on the ground. */
export function collect(player: Player, id: string): void {
  const thing = findCollectible(player, id)
  const current = collecting.get(player)
  collecting.delete(player)
  if (current?.thing !== thing || player.game.now() - current.since + TIME_TOLERANCE < thing.time)
    throw new Refusal('e_fail')
  const { region, spawn, row } = thing
  if (!region) return
  thing.tell(ProtoId.S_604, { id })
  region.leave(thing, { silently: true })
  if (spawn.back) region.after(spawn.back * 1000, () => addCollectible(region, spawn))
  rollDrops(region, thing, row.drops ?? [], player)
  player.game.announce('did', player, 'gathered', String(row.id))
}
