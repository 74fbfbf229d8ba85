// Maps that are open only during an event: as it ends, players there are sent back to where they came from.
import { findRow } from '../../../content/tables'
import { closeLater, sendOut } from '../../base/fights/instances'
import { notify } from '../../base/people/someone'
import { runOf } from '../../base/schedule'
import { feature } from '../../feature'
import type { Player } from '../../world/Player'

const notifyOver = (player: Player): void => notify(player, 'e_event_over')
/** Ms for which players see how the event ended before they are sent back. */
const LAST_LOOK = 5_000
/**
 * The id of the event during which a map is open; `undefined` for maps that are always open, and for those of contests, which
 * send players back themselves.
 */
function eventOf(map: string): string | undefined {
  if (findRow('MapCfg', map)?.isContest) return undefined
  const { mapIntoRules = [], mapIntoRulesPars = [] } = findRow('MapPublicCfg', map) ?? {}
  const index = mapIntoRules.indexOf('checkActivityOpen')
  return index < 0 ? undefined : String(mapIntoRulesPars[index])
}

export default feature({
  /** Sends back a player who signs in on a map that has closed meanwhile. */
  arrived(player) {
    const id = eventOf(player.place.map)
    if (!id || runOf(player.game, id)) return
    player.region?.after(0, () => {
      sendOut(player)
      notifyOver(player)
    })
  },
  ends(game, id) {
    for (const region of game.world.regions)
      if (eventOf(region.map) === id) {
        for (const player of region.players) notifyOver(player)
        closeLater(region, LAST_LOOK)
      }
  },
})
