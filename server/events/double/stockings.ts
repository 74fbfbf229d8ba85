// The stockings of the double festival (冬礼袜): monsters drop them, their contents are drawn by chance, and the number of
// opened ones counts for rewards.
import {
  BLESSED_EXTRA,
  STOCKING,
  STOCKING_CHANCE,
  STOCKINGS_PER_BOSS,
  stockingPrizes,
} from '../../../content/events/double'
import { OPENINGS, STOCKINGS } from '../../../src/events/double/rules'
import { countDeed } from '../../base/activities'
import { summed } from '../../base/goods/bag'
import { draw } from '../../base/goods/draws'
import { deliver } from '../../base/goods/mail'
import { dropsDuring } from '../../combat/drops'
import { feature } from '../../feature'
import { totalsOf } from '../../payment/totals'
import type { Player } from '../../world/Player'

/** Opens stockings. This also works after the festival, but then they don't count for rewards. */
function openStockings(player: Player, times: number): void {
  const things = draw(player, { id: OPENINGS, prizes: stockingPrizes }, times).flatMap(prize => prize.things)
  deliver(player, { title: '冬礼袜', text: ['mail_drawn', '冬礼袜'], things: summed(things) })
  countDeed(player, 'stockings', times)
}

/** Whether a player has recharged today, for which bosses drop more stockings. */
const isBlessed = (player?: Player): boolean => player !== undefined && totalsOf(player).realToday > 0

export default feature({
  effects: { M_OpenStocking: (player, _number, times) => openStockings(player, times) },
  conditions: { stockings: 'counted' },
  killed: dropsDuring(
    STOCKINGS,
    STOCKING,
    STOCKING_CHANCE,
    owner => STOCKINGS_PER_BOSS + (isBlessed(owner) ? BLESSED_EXTRA : 0),
  ),
})
