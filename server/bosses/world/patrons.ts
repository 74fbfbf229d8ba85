// The patrons of those who recharge: each purchase on the server brings them nearer, and all may fight them.

import { ALL, patronA, patronB } from '../../../content/bosses/giants'
import { patrons } from '../../../content/world/events'
import { ProtoId } from '../../../protocol/ids'
import { announceAll } from '../../base/announce'
import { broadcast } from '../../base/broadcast'
import { monstersOn, putForAll, sharedRegion } from '../../base/fights/lairs'
import { levelNow, notify } from '../../base/people/someone'
import { Refusal } from '../../base/Refusal'
import { runOf } from '../../base/schedule'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import { Monster } from '../../world/Monster'
import type { Region } from '../../world/Region'

declare module '../../disk/Store' {
  interface Kept {
    /** How often the server has recharged: in all, and by the patron for whom it still counts. */
    patrons?: { all: number; for: Record<string, number> }
  }
}

const both = [patronA, patronB]
/** Ms until the next one comes, if enough is left. */
const BACK = 15_000

const countsOf = (game: Game) => (game.store.kept.patrons ??= { all: 0, for: {} })
/** For whom the server has recharged often enough. */
const dueNow = (game: Game) => both.filter(({ id, count }) => (countsOf(game).for[id] ?? 0) >= count)
/** Everybody hears who has come since `before`: hardly anybody is there to see it. */
function tellAll(game: Game, before: typeof both = []): void {
  if (!runOf(game, patrons.id)) return
  for (const patron of dueNow(game)) if (!before.includes(patron)) announceAll(game, 'patron', patron.name)
}
const presentIn = (region: Region, id: string): Monster | undefined =>
  monstersOn(region).find(({ row }) => row.id === id)

/** Summons what is due. Its price is taken as it falls. */
function look(region: Region): void {
  const { game } = region
  if (!runOf(game, patrons.id)) return
  for (const patron of dueNow(game)) {
    if (presentIn(region, patron.id)) continue
    putForAll(region, patron, levelNow(game, patrons.opens))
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
      count(1, all, ALL),
      ...both.map(({ id, count: needed }, i) => count(2 + i, due[id] ?? 0, needed)),
    ],
  }
}
const tell = (region: Region): void => {
  broadcast(region.players, ProtoId.S_117, stateOf(region))
}
function renew(region: Region | undefined): void {
  if (!region) return
  look(region)
  tell(region)
}

export default feature({
  opened(region) {
    if (region.map === patrons.map && !region.owner) look(region)
  },
  begins(game, id) {
    if (id !== patrons.id) return
    tellAll(game)
    renew(sharedRegion(game, patrons.map))
  },

  paid({ game }) {
    const counts = countsOf(game)
    const before = dueNow(game)
    counts.all++
    for (const { id } of both) counts.for[id] = (counts.for[id] ?? 0) + 1
    // all of them together have called both
    if (counts.all >= ALL) {
      counts.all -= ALL
      for (const { id, count } of both) counts.for[id] = Math.max(counts.for[id] ?? 0, count)
    }
    tellAll(game, before)
    renew(sharedRegion(game, patrons.map))
  },

  killed(victim) {
    const { region } = victim
    if (region?.map !== patrons.map || !(victim instanceof Monster)) return
    const patron = both.find(({ id }) => id === victim.row.id)
    if (!patron) return
    const counts = countsOf(region.game)
    counts.for[patron.id] = Math.max(0, (counts.for[patron.id] ?? 0) - patron.count)
    region.after(0, () => tell(region))
    region.after(BACK, () => renew(region))
  },

  requests: {
    [ProtoId.C_117]({ region }) {
      if (region?.map !== patrons.map) throw new Refusal('e_map')
      return stateOf(region)
    },
  },
})
