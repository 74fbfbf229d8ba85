// The server's name goes to whoever has paid most in its first week, and enough.
import { ProtoId } from '../../protocol/ids'
import { needActivity } from '../activities'
import { feature } from '../feature'
import { someone } from '../people'
import type { Role } from '../Role'
import { pageOf, prizeOf, standingOf } from './contests'

const id = 'kf_guanming'
/** In cents; everybody who has paid so much has the title. */
const ENOUGH = 500_000
const TITLE = '500000'
const paid = (role: Role): number => role.paid?.real ?? 0

export default feature({
  pages: { [id]: { panel: player => pageOf(player, id, paid, String) } },
  earned(player, activity, isOver) {
    if (activity !== id || !isOver) return []
    return [...prizeOf(player, id, paid), ...(paid(player.role) >= ENOUGH ? [[TITLE, 1] as const] : [])]
  },
  requests: {
    [ProtoId.C_234](player) {
      needActivity(player, id)
      const first = standingOf(player.game, id, paid).get(`${id}_1`)
      const name = first && someone(player.game, first.id)?.fullName
      return { intValue: paid(player.role), strValue: name ?? '' }
    },
  },
})
