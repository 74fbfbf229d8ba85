// Maps that are open for an hour: whoever is there when it ends goes back to where he came from.
import { events } from '../../content/events'
import { feature } from '../feature'
import type { Game } from '../Game'
import { sharedRegion } from '../lairs'
import { notify } from '../people'
import { runOf } from '../schedule'
import { entrance, home } from '../world/maps'
import type { Player } from '../world/Player'
import { travel } from '../world/travel'

export function sendBack(player: Player): void {
  notify(player, 'e_event_over')
  if (player.isDead) player.revive()
  travel(player, player.role.back ?? entrance(home))
}
export const LAST_LOOK = 3_000
const eventOn = (map: string) => events.find(event => event.map === map)

export default feature({
  // somebody who was away comes back to a map that has closed
  arrived(player) {
    const event = eventOn(player.place.map)
    if (event && !runOf(player.game, event.id)) player.region?.after(0, () => sendBack(player))
  },
  ends(game: Game, id) {
    const event = events.find(event => event.id === id)
    const region = event && sharedRegion(game, event.map)
    // they see how it ended
    region?.after(LAST_LOOK, () => {
      for (const player of [...region.players]) sendBack(player)
    })
  },
})
