// What a monster's death teaches those who brought it about.
import { feature } from '../feature'
import { Monster } from '../world/Monster'
import { Player } from '../world/Player'
import { teach } from './character'

/** One learns less from monsters so many levels below oneself, down to a tenth. */
const EASY = 5

export default feature({
  killed(victim) {
    if (!(victim instanceof Monster)) return
    const { harm, lv, row } = victim
    const all = [...harm.values()].reduce((sum, one) => sum + one, 0)
    const deeds = new Map<Player, number>()
    for (const [{ master }, one] of harm)
      if (master instanceof Player) deeds.set(master, (deeds.get(master) ?? 0) + one / (all || 1))
    for (const [player, part] of deeds) {
      const worth = Math.max(0.1, Math.min(1, 1 - (player.lv - lv - EASY) / 10))
      const exp = Math.round((row.exp ?? 0) * part * worth)
      if (exp > 0 && !player.isDead && !player.isBot) teach(player, exp)
    }
  },
})
