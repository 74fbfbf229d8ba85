// Tickets to maps: some maps require one (`checkMenPiao` in `MapPublicCfg`). A used ticket is valid for good, others
// are only lent for a while.
import { ATT } from '../../../src/config/ATT'
import { feature } from '../../feature'
import { tell } from '../../world/attributes'
import type { Player } from '../../world/Player'

declare module '../Role' {
  interface Role {
    /** The numbers of the tickets that the character has used. */
    menPiaos?: number[]
  }
}
declare module '../../feature' {
  interface Feature {
    /** The tickets that a player has for a while. */
    lendsTickets?(player: Player): readonly number[]
  }
}

const lentTo = (player: Player): readonly number[] =>
  player.game.features.withPart('lendsTickets').flatMap(({ lendsTickets }) => lendsTickets?.(player) ?? [])
/** The numbers of a player's tickets: used ones, and those that he has for a while. */
export const ticketsOf = (player: Player): number[] => [...(player.role.menPiaos ?? []), ...lentTo(player)]

const tellTickets = (player: Player): void => tell(player, { [ATT.menPiaos]: ticketsOf(player).join() })
/** The lent tickets that each player was last told about. */
const announced = new WeakMap<Player, string>()

export default feature({
  prepare: player => ({ menPiaos: ticketsOf(player) }),

  effects: {
    M_MenPiao(player, ticket) {
      player.role.menPiaos = [...new Set([...(player.role.menPiaos ?? []), ticket])]
      tellTickets(player)
    },
  },

  everySecond(game) {
    for (const player of game.players.values()) {
      const lent = lentTo(player).join()
      if (lent === (announced.get(player) ?? '')) continue
      announced.set(player, lent)
      tellTickets(player)
    }
  },
})
