// The patrons: bosses who appear after a number of recharges on the server, and whom all players may fight.

import { patronA, patronB, RECHARGES_FOR_BOTH } from '../../../content/bosses/giants'
import { patrons } from '../../../content/world/events'
import { ProtoId } from '../../../protocol/ids'
import { announceAll } from '../../base/announce'
import { broadcast } from '../../base/broadcast'
import { monstersOn, putForAll, sharedRegion } from '../../base/fights/lairs'
import { medianLevelOnline, notify } from '../../base/people/someone'
import { Refusal } from '../../base/Refusal'
import { runOf } from '../../base/schedule'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import { Monster } from '../../world/Monster'
import type { Region } from '../../world/Region'

declare module '../../disk/Store' {
  interface Kept {
    /**
     * The recharges on the server: `all` counts towards both patrons at once, `for` towards each of them, by his id.
     */
    patrons?: { all: number; for: Record<string, number> }
  }
}

const both = [patronA, patronB]
/** The kinds of counts in messages: towards both patrons at once, and towards the first one. The second one follows. */
const [FOR_BOTH, FOR_FIRST] = [1, 2]
/** Ms from the fall of a patron until he appears again, if there were enough recharges. */
const RESPAWN_MS = 15_000

const countsOf = (game: Game) => (game.store.kept.patrons ??= { all: 0, for: {} })
/** The patrons for whom there were enough recharges. */
const dueNow = (game: Game) => both.filter(({ id, count }) => (countsOf(game).for[id] ?? 0) >= count)
/** Announces the patrons who weren't due `before`: few players are on their map to see them. */
function announceDue(game: Game, before: typeof both = []): void {
  if (!runOf(game, patrons.id)) return
  for (const patron of dueNow(game)) if (!before.includes(patron)) announceAll(game, 'patron', patron.name)
}
const presentIn = (region: Region, id: string): Monster | undefined =>
  monstersOn(region).find(({ row }) => row.id === id)

/** Summons the patrons who are due. A patron's recharges are deducted only when he falls. */
function summonDue(region: Region): void {
  const { game } = region
  if (!runOf(game, patrons.id)) return
  for (const patron of dueNow(game)) {
    if (presentIn(region, patron.id)) continue
    putForAll(region, patron, medianLevelOnline(game, patrons.opens))
    for (const player of region.players) notify(player, 'e_patron_comes', patron.name)
  }
}

function stateOf(region: Region) {
  const { all, for: due } = countsOf(region.game)
  const count = (kind: number, now: number, needed: number) => ({
    kind,
    now: Math.min(now, needed),
    needed,
  })
  return {
    bossAId: patronA.id,
    bossBId: patronB.id,
    bossAAlive: presentIn(region, patronA.id) !== undefined,
    bossBAlive: presentIn(region, patronB.id) !== undefined,
    countList: [
      count(FOR_BOTH, all, RECHARGES_FOR_BOTH),
      ...both.map(({ id, count: needed }, i) => count(FOR_FIRST + i, due[id] ?? 0, needed)),
    ],
  }
}
const sendState = (region: Region): void => {
  broadcast(region.players, ProtoId.S_117, stateOf(region))
}
/** Summons the patrons who are due, and sends players there the state. */
function refresh(region: Region | undefined): void {
  if (!region) return
  summonDue(region)
  sendState(region)
}

export default feature({
  mapOpened(region) {
    if (region.map === patrons.map && !region.owner) summonDue(region)
  },
  begins(game, id) {
    if (id !== patrons.id) return
    announceDue(game)
    refresh(sharedRegion(game, patrons.map))
  },

  recharged({ game }) {
    const counts = countsOf(game)
    const before = dueNow(game)
    counts.all++
    for (const { id } of both) counts.for[id] = (counts.for[id] ?? 0) + 1
    // enough recharges for both at once
    if (counts.all >= RECHARGES_FOR_BOTH) {
      counts.all -= RECHARGES_FOR_BOTH
      for (const { id, count } of both) counts.for[id] = Math.max(counts.for[id] ?? 0, count)
    }
    announceDue(game, before)
    refresh(sharedRegion(game, patrons.map))
  },

  killed(victim) {
    const { region } = victim
    if (region?.map !== patrons.map || !(victim instanceof Monster)) return
    const patron = both.find(({ id }) => id === victim.row.id)
    if (!patron) return
    const counts = countsOf(region.game)
    counts.for[patron.id] = Math.max(0, (counts.for[patron.id] ?? 0) - patron.count)
    // at this moment the patron is still on the map
    region.after(0, () => sendState(region))
    region.after(RESPAWN_MS, () => refresh(region))
  },

  requests: {
    /** The state of both patrons, and the recharges towards them. */
    [ProtoId.C_117]({ region }) {
      if (region?.map !== patrons.map) throw new Refusal('e_map')
      return stateOf(region)
    },
  },
})
