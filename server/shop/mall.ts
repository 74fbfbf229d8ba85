// The coins of the supreme mall, which beasts have while it is open. What it sells is an activity like others.
import { finds, mall } from '../../content/shop/mall'
import { DRAGON_COIN } from '../../content/tables/ItemCfg.mall'
import { runOf } from '../base/schedule'
import { scatter } from '../combat/drops'
import { feature } from '../feature'
import { Monster } from '../world/Monster'
import { Player } from '../world/Player'

export default feature({
  killed(victim, killer) {
    const { region } = victim
    if (!region || !(victim instanceof Monster) || !runOf(region.game, mall.id)) return
    if (killer instanceof Player && killer.isBot && !victim.owner) return
    scatter(
      region,
      victim,
      [victim.isBoss ? [DRAGON_COIN, 100, finds.boss] : [DRAGON_COIN, finds.usual]],
      victim.owner,
    )
  },
})
