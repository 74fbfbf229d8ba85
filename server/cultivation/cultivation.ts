// Cultivation: spirit that comes from kills is gathered five times, then one breaks through.
import { row } from '../../content/tables'
import { cultivation } from '../../src/cultivation/reincarnation/tracks'
import { huntersOf } from '../base/fights/hunt'
import { retell } from '../base/growth/attributes'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'
import { Monster } from '../world/Monster'
import type { Player } from '../world/Player'
import { isOpen } from '../world/rules'

declare module '../base/Role' {
  interface Role {
    cultivation?: number
    /** What it has gathered towards the next step. */
    spirit?: number
  }
}

const FIRST = 1

export default feature({
  parts: [ladder({ track: cultivation, field: 'cultivation', first: FIRST, points: 'spirit' })],

  killed(victim) {
    if (!(victim instanceof Monster)) return
    for (const hunter of huntersOf(victim).keys()) if (!hunter.isBot) gather(hunter, 1)
  },
  hunted: gather,
})

/** One holds no more than the next step takes. */
function gather(player: Player, kills: number): void {
  const { role } = player
  const { needLq = 0 } = row('XiulianCfg', role.cultivation ?? FIRST) ?? {}
  const { spirit = 0 } = role
  if (spirit >= needLq || !kills || !isOpen(player, cultivation.system)) return
  retell(player, () => (role.spirit = Math.min(needLq, spirit + kills)))
}
