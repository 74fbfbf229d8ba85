// Old seals, which beasts have while they can be exchanged, and what one gets for them.
import { exchange, SEAL, seals } from '../../content/activities/plans/exchange'
import { row, table } from '../../content/tables'
import { isOffered } from '../../src/activities/exchange/tables'
import { wallTime } from '../../src/core/wallTime'
import { sell } from '../base/goods/price'
import { Refusal } from '../base/Refusal'
import { runOf } from '../base/schedule'
import { scatter } from '../combat/drops'
import { feature } from '../feature'
import type { Game } from '../Game'
import { Monster } from '../world/Monster'
import { Player } from '../world/Player'
import { add, bookOf } from './books'

const DAY = 86_400_000
const LASTS = (row('OpenSvrActiveCfg', exchange)?.endTime ?? 0) / 24
/** Counted from its end: after a month without the server its beginning lies far back. */
const dayOf = (game: Game): number =>
  LASTS + 1 - Math.ceil(wallTime(game.date(), runOf(game, exchange)?.end ?? 0) / DAY)

export default feature({
  pages: {
    [exchange]: {
      panel(player) {
        const { counts } = bookOf(player, exchange)
        return {
          count: String(dayOf(player.game)),
          list: table('XianShiDuiHuanCfg').map(({ id }) => ({ id, count: counts[id] ?? 0 })),
        }
      },
      claim(player, part) {
        const wish = row('XianShiDuiHuanCfg', part)
        if (!wish || !isOffered(wish, dayOf(player.game))) throw new Refusal('e_closed')
        if ((bookOf(player, exchange).counts[part] ?? 0) >= wish.maxCount) throw new Refusal('e_sold_out')
        const price = { coins: wish.moneyCount, things: wish.costItems.slice(0, 1) }
        sell(player, price, wish.rewardItems.slice(0, 1))
        add(player, exchange, part)
      },
    },
  },

  killed(victim, killer) {
    const { region } = victim
    if (!region || !(victim instanceof Monster) || !runOf(region.game, exchange)) return
    if (killer instanceof Player && killer.isBot && !victim.owner) return
    scatter(region, victim, [victim.isBoss ? [SEAL, 100, seals.boss] : [SEAL, seals.usual]], victim.owner)
  },
})
