// Tickets to maps: what `checkMenPiao` asks for in `MapPublicCfg`. Whoever has used one is let in for good.
import { ATT } from '../src/config/ATT'
import { feature } from './feature'
import { tell } from './world/attributes'
import type { Player } from './world/Player'

declare module './Role' {
  interface Role {
    /** The tickets that it has used, by their numbers. */
    menPiaos?: number[]
  }
}

export const ticketsOf = ({ role }: Player): number[] => role.menPiaos ?? []

export default feature({
  prepare: player => ({ menPiaos: ticketsOf(player) }),

  effects: {
    M_MenPiao(player, ticket) {
      player.role.menPiaos = [...new Set([...ticketsOf(player), ticket])]
      tell(player, { [ATT.menPiaos]: ticketsOf(player).join() })
    },
  },
})
