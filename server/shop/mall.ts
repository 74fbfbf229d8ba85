// The dragon coins of the supreme mall (至尊商城), which monsters drop while it is open. The mall itself is an activity
// like others.
import { coinDrops, mall } from '../../content/shop/mall'
import { DRAGON_COIN } from '../../content/tables/ItemCfg.mall'
import { runOf } from '../base/schedule'
import { rollDrops, wasKilledByBots } from '../combat/drops'
import { feature } from '../feature'
import { Monster } from '../world/Monster'

export default feature({
  killed(victim, killer) {
    const { region } = victim
    if (!region || !(victim instanceof Monster) || !runOf(region.game, mall.id)) return
    if (wasKilledByBots(victim, killer)) return
    rollDrops(
      region,
      victim,
      [victim.isBoss ? [DRAGON_COIN, 100, coinDrops.bossCoins] : [DRAGON_COIN, coinDrops.chance]],
      victim.owner,
    )
  },
})
