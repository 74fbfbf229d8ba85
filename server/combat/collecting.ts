// Herbs, ore and chests.
import { type Spawn, spawns } from '../../content/maps/index'
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { broadcast } from '../base/broadcast'
import { somewhere } from '../base/dice'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { type Cell, distance } from '../world/cells'
import type { Player } from '../world/Player'
import type { Region } from '../world/Region'
import { Thing } from '../world/Thing'
import { scatter } from './drops'

declare module '../feature' {
  interface Feature {
    /** Refuses who may not collect that, by its id in the tables. */
    collects?(player: Player, id: string, thing: Thing): void
  }
}

/** Cells from which one can collect: next to it, and a step more since the client may be behind. */
const REACH = 2
/** Ms by which the client's bar may be full too early. */
const HASTE = 300

/** What each player is collecting, and since when. */
const busy = new WeakMap<Player, { thing: Thing; since: number }>()

export default feature({
  opened(region) {
    for (const spawn of spawns)
      if (spawn.map === region.map && row('CollectCfg', spawn.template))
        for (let i = 0; i < spawn.count; i++) grow(region, spawn)
  },

  requests: {
    [ProtoId.C_468](player, { id }) {
      const thing = find(player, id)
      const { time } = thing
      busy.set(player, { thing, since: player.game.now() })
      if (time) broadcast(player.watchers, ProtoId.S_471, { chrId: player.id, time, x: thing.x, y: thing.y })
      return { time }
    },
    [ProtoId.C_469]: (player, { id }) => collect(player, id),
    [ProtoId.C_470](player) {
      if (busy.delete(player)) broadcast(player.watchers, ProtoId.S_470, { id: player.id })
    },
  },
})

export function grow(region: Region, spawn: Spawn): Thing | undefined {
  const kind = row('CollectCfg', spawn.template)
  const thing = kind && new Thing(kind, spawn)
  if (thing) region.put(thing, bareGround(region, spawn))
  return thing
}

/** Things that are this many cells apart don't crowd each other. */
const APART = 4
const TRIES = 24

/** As far from all others as there is room. */
function bareGround(region: Region, spawn: Spawn): Cell {
  const range = { x: APART, y: APART }
  const space = (at: Cell) =>
    Math.min(APART, ...region.near(at, range).flatMap(one => (one instanceof Thing ? distance(at, one) : [])))
  const places = Array.from({ length: TRIES }, () => somewhere(region.game, spawn, spawn.radius))
  const open = places.filter(at => !region.grid.isBlocked(at.x, at.y))
  return open.toSorted((a, b) => space(b) - space(a))[0] ?? spawn
}

function find(player: Player, id: string): Thing {
  const thing = player.region?.entities.get(id)
  if (player.isDead) throw new Refusal('e_dead')
  if (!(thing instanceof Thing)) throw new Refusal('e_taken')
  if (distance(player, thing) > REACH) throw new Refusal('e_far')
  for (const feature of player.game.features.all) feature.collects?.(player, thing.row.id, thing)
  return thing
}

export function collect(player: Player, id: string): void {
  const thing = find(player, id)
  const begun = busy.get(player)
  busy.delete(player)
  if (begun?.thing !== thing || player.game.now() - begun.since + HASTE < thing.time)
    throw new Refusal('e_fail')
  const { region, spawn, row } = thing
  if (!region) return
  thing.tell(ProtoId.S_604, { id })
  region.leave(thing, { silently: true })
  if (spawn.back) region.after(spawn.back * 1000, () => grow(region, spawn))
  scatter(region, thing, row.drops ?? [], player)
  player.game.announce('did', player, 'gathered', String(row.id))
}
