// Stockings of the double festival: beasts and bosses have them, what is in them decides luck, and each opened one counts.
import { BLESSED, OF_BOSS, STOCKING, stuffed, USUAL } from '../../../content/events/double'
import { OPENINGS, STOCKINGS } from '../../../src/events/double/rules'
import { count } from '../../base/activities'
import { summed } from '../../base/goods/bag'
import { draw } from '../../base/goods/draws'
import { deliver } from '../../base/goods/mail'
import { runOf } from '../../base/schedule'
import { scatter } from '../../combat/drops'
import { feature } from '../../feature'
import { totalsOf } from '../../payment/totals'
import { Monster } from '../../world/Monster'
import { Player } from '../../world/Player'

/** After the festival, too; then they count for nothing more. */
function openStockings(player: Player, times: number): void {
  const things = draw(player, { id: OPENINGS, prizes: stuffed }, times).flatMap(({ things }) => things)
  deliver(player, { title: '冬礼袜', text: ['mail_drawn', '冬礼袜'], things: summed(things) })
  count(player, 'stockings', times)
}

const isBlessed = (player?: Player): boolean => player !== undefined && totalsOf(player).realToday > 0

export default feature({
  effects: { M_OpenStocking: (player, _number, times) => openStockings(player, times) },
  conditions: { stockings: 'counted' },
  killed(victim, killer) {
    const { region } = victim
    if (!region || !(victim instanceof Monster) || !runOf(region.game, STOCKINGS)) return
    const { isBoss, owner } = victim
    if (killer instanceof Player && killer.isBot && !owner) return
    const ofBoss = OF_BOSS + (isBlessed(owner) ? BLESSED : 0)
    scatter(region, victim, [isBoss ? [STOCKING, 100, ofBoss] : [STOCKING, USUAL]], owner)
  },
})
