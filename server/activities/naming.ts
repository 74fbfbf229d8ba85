// The server's name goes to the one who has paid most in its first week, and enough.
import { ProtoId } from '../../protocol/ids'
import { needPage } from '../base/activities'
import { someone } from '../base/people/someone'
import type { Role } from '../base/Role'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import type { Player } from '../world/Player'
import { pageOf, placesFor, prizeOf } from './contests'

const id = 'kf_guanming'
/** In cents; everybody who has paid this much has the title. */
const ENOUGH = 500_000
const TITLE = '500000'
const paid = ({ named = 0 }: Role): number => named

declare module '../base/Role' {
  interface Role {
    /** Cents that it has paid by the end of the contest for the server's name. */
    named?: number
  }
}

function count({ game, role }: Player): void {
  if (runOf(game, id) && role.paid?.real) role.named = role.paid.real
}

export default feature({
  paid: count,
  // payments may have been made while this feature didn't run
  ready: count,
  pages: { [id]: { panel: player => pageOf(player, id, paid, String) } },
  earned(player, activity, isOver) {
    if (activity !== id || !isOver) return []
    return [...prizeOf(player, id, paid), ...(paid(player.role) >= ENOUGH ? [[TITLE, 1] as const] : [])]
  },
  requests: {
    [ProtoId.C_234](player) {
      needPage(player, id)
      const first = placesFor(player, id, paid).get(`${id}_1`)
      const name = first && someone(player.game, first.id)?.fullName
      return { paid: paid(player.role), name: name ?? '' }
    },
  },
})
