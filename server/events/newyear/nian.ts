// The beasts of the new year (年兽): five bosses each evening, which everybody can fight. After an hour they disappear.

import { BLESSED_BAGS, LUCKY_BAG } from '../../../content/events/newYear'
import { beasts } from '../../../content/events/nian'
import { nian } from '../../../content/world/events'
import { ProtoId } from '../../../protocol/ids'
import { BEASTS } from '../../../src/events/newyear/rules'
import { mayJoin } from '../../base/activities'
import { winnersOf } from '../../base/fights/hunt'
import { monstersOn, putForAll, sharedRegion } from '../../base/fights/lairs'
import { keepForOwners } from '../../base/fights/prizes'
import { medianLevelOnline } from '../../base/people/someone'
import { runOf } from '../../base/schedule'
import { feature } from '../../feature'
import { totalsOf } from '../../payment/totals'
import { Drop } from '../../world/Drop'
import { lay } from '../../world/lay'
import { Monster } from '../../world/Monster'
import type { Region } from '../../world/Region'

declare module '../../disk/Store' {
  interface Kept {
    /** The ids of the beasts killed in one run, and the start of that run. */
    nian?: { run: number; fallen: readonly string[] }
  }
}

/** Puts the beasts that haven't been killed this evening onto the map. */
function putBeasts(region: Region): void {
  const { game } = region
  const run = runOf(game, nian.id)?.start
  if (run === undefined) return
  if (game.store.kept.nian?.run !== run) game.store.kept.nian = { run, fallen: [] }
  const { fallen } = game.store.kept.nian
  const level = medianLevelOnline(game, nian.opens)
  for (const beast of beasts) if (!fallen.includes(beast.id)) putForAll(region, beast, level)
}

export default feature({
  mapOpened(region) {
    if (region.map === nian.map && !region.owner) putBeasts(region)
  },
  begins(game, id) {
    if (id !== nian.id) return
    const region = sharedRegion(game, nian.map)
    if (region) putBeasts(region)
    // the client asks the player whether he wants to go there
    for (const player of game.players.values())
      if (player.region && mayJoin(player, BEASTS)) player.send(ProtoId.S_280, {})
  },
  ends(game, id) {
    const region = id === nian.id && sharedRegion(game, nian.map)
    if (region) for (const beast of monstersOn(region)) region.leave(beast)
  },

  killed(victim) {
    const { region } = victim
    // monsters that a beast has summoned don't count
    const isBeast = victim instanceof Monster && beasts.some(({ id }) => id === victim.row.id)
    if (region?.map !== nian.map || !isBeast) return
    const { game } = region
    const { nian: evening } = game.store.kept
    if (evening) game.store.kept.nian = { ...evening, fallen: [...evening.fallen, victim.row.id] }
    // players who have recharged today get more bags
    const extraBags = [...winnersOf(victim).keys()].flatMap(winner =>
      totalsOf(winner).realToday > 0 ? new Drop(LUCKY_BAG, BLESSED_BAGS, winner) : [],
    )
    keepForOwners(game, extraBags)
    lay(region, victim, extraBags)
  },
})
