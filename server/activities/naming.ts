// The contest for the server's name (冠名): it goes to the player who recharges most in the first week, if he reaches the
// minimum for the first place.
import { ProtoId } from '../../protocol/ids'
import { needPage } from '../base/activities'
import { findCharacter } from '../base/people/someone'
import type { Role } from '../base/Role'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import type { Player } from '../world/Player'
import { holdersOf, rankingPage, rankingPrize } from './contests'

const id = 'kf_guanming'
/** The cents for which a player gets the title, whatever his place. */
const TITLE_CENTS = 500_000
/** The item that gives the title. */
export const TITLE = '500000'
const paidCents = ({ named = 0 }: Role): number => named

declare module '../base/Role' {
  interface Role {
    /** The cents that the character has paid by the end of this contest. */
    named?: number
  }
}

function updateCents({ game, role }: Player): void {
  if (runOf(game, id) && role.paid?.real) role.named = role.paid.real
}

export default feature({
  recharged: updateCents,
  // for payments from before this feature existed
  ready: updateCents,
  pages: { [id]: { panel: player => rankingPage(player, id, paidCents, String) } },
  earned(player, activity, isOver) {
    if (activity !== id || !isOver) return []
    return [
      ...rankingPrize(player, id, paidCents),
      ...(paidCents(player.role) >= TITLE_CENTS ? [[TITLE, 1] as const] : []),
    ]
  },
  requests: {
    /** Asks for the player's own payments and the name of the leader. */
    [ProtoId.C_234](player) {
      needPage(player, id)
      const first = holdersOf(player, id, paidCents).get(`${id}_1`)
      const name = first && findCharacter(player.game, first.id)?.fullName
      return { paid: paidCents(player.role), name: name ?? '' }
    },
  },
})
