// Old seals, which beasts have while they can be exchanged, and what one gets for them.
import { exchange, SEAL, seals } from '../../content/activities/exchange'
import { row, table } from '../../content/tables'
import { isOffered } from '../../src/activities/exchange/tables'
import { giveAll, needRoomFor } from '../bag'
import { scatter } from '../combat/drops'
import { feature } from '../feature'
import type { Game } from '../Game'
import { charge } from '../price'
import { Refusal } from '../Refusal'
import { runOf } from '../schedule'
import { Monster } from '../world/Monster'
import { Player } from '../world/Player'

declare module '../Role' {
  interface Role {
    /** What it has exchanged in the run that began then. */
    exchanged?: { since: number; counts: Record<string, number> }
  }
}

const DAY = 86_400_000
const dayOf = (game: Game): number =>
  Math.floor((game.date() - (runOf(game, exchange)?.start ?? 0)) / DAY) + 1

function countsOf({ game, role }: Player): Record<string, number> {
  return role.exchanged?.since === runOf(game, exchange)?.start ? (role.exchanged?.counts ?? {}) : {}
}

export default feature({
  pages: {
    [exchange]: {
      panel(player) {
        const counts = countsOf(player)
        return {
          count: String(dayOf(player.game)),
          list: table('XianShiDuiHuanCfg').map(({ id }) => ({ id, count: counts[id] ?? 0 })),
        }
      },
      claim(player, part) {
        const { game, role } = player
        const wish = row('XianShiDuiHuanCfg', part)
        if (!wish || !isOffered(wish, dayOf(game))) throw new Refusal('e_closed')
        const counts = countsOf(player)
        const done = counts[part] ?? 0
        if (done >= wish.maxCount) throw new Refusal('e_sold_out')
        const things = wish.rewardItems.slice(0, 1)
        needRoomFor(player, things)
        charge(player, { coins: wish.moneyCount, things: wish.costItems.slice(0, 1) })
        role.exchanged = {
          since: runOf(game, exchange)?.start ?? 0,
          counts: { ...counts, [part]: done + 1 },
        }
        giveAll(player, things)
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
