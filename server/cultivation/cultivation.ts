// Cultivation: spirit that comes from whom one defeats is gathered five times, then one breaks through.
import { row } from '../../content/tables'
import { cultivation } from '../../src/cultivation/reincarnation/tracks'
import { retell } from '../attributes'
import { feature } from '../feature'
import { ladder } from '../ladder'
import { Monster } from '../world/Monster'
import { Player } from '../world/Player'
import { isOpen } from '../world/rules'

declare module '../Role' {
  interface Role {
    cultivation?: number
    /** What it has gathered towards the next step. */
    spirit?: number
  }
}

const FIRST = 1

export default feature({
  parts: [ladder({ track: cultivation, field: 'cultivation', first: FIRST, points: 'spirit' })],

  /** One holds no more than the next step takes. */
  killed(victim, killer) {
    if (!(victim instanceof Monster) || !(killer instanceof Player) || killer.isBot) return
    const { role } = killer
    const { needLq = 0 } = row('XiulianCfg', role.cultivation ?? FIRST) ?? {}
    const { spirit = 0 } = role
    if (spirit >= needLq || !isOpen(killer, cultivation.system)) return
    retell(killer, () => (role.spirit = spirit + 1))
  },
})
