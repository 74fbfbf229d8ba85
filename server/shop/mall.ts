// The dragon coins of the supreme mall (至尊商城), which monsters drop while it is open. The mall itself is an activity
// like others.
import { coinDrops, mall } from '../../content/shop/mall'
import { DRAGON_COIN } from '../../content/tables/ItemCfg.mall'
import { dropsDuring } from '../combat/drops'
import { feature } from '../feature'

export default feature({
  killed: dropsDuring(mall.id, DRAGON_COIN, coinDrops.chance, () => coinDrops.bossCoins),
})
