// Cultivation (修炼): the player gathers spirit by defeating monsters and pays for levels with it. Every sixth step is a
// breakthrough, which costs items instead.
import { findRow } from '../../content/tables'
import { cultivation } from '../../src/cultivation/reincarnation/tracks'
import { huntersOf } from '../base/fights/hunt'
import { changeAndTell } from '../base/growth/attributes'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'
import { Monster } from '../world/Monster'
import type { Player } from '../world/Player'
import { isOpen } from '../world/rules'

declare module '../base/Role' {
  interface Role {
    cultivation?: number
    /** The spirit gathered for the next step. */
    spirit?: number
  }
}

/** The level at which everybody begins. */
const FIRST_LEVEL = 1

export default feature({
  parts: [ladder({ track: cultivation, field: 'cultivation', first: FIRST_LEVEL, points: 'spirit' })],

  killed(victim) {
    if (!(victim instanceof Monster)) return
    // bots don't need spirit: they have the level of usual players
    for (const hunter of huntersOf(victim).keys()) if (!hunter.isBot) gather(hunter, 1)
  },
  huntedOffline: gather,
})

/** Adds spirit, up to the amount that the next step costs. */
function gather(player: Player, kills: number): void {
  const { role } = player
  const { needLq = 0 } = findRow('XiulianCfg', role.cultivation ?? FIRST_LEVEL) ?? {}
  const { spirit = 0 } = role
  if (spirit >= needLq || !kills || !isOpen(player, cultivation.system)) return
  changeAndTell(player, () => (role.spirit = Math.min(needLq, spirit + kills)))
}
