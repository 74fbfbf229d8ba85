// Two materials for divine gear (神装), sold for coins.
import { COST_MONEY_TYPE } from '../../src/config/enums'
import type { ShopGoods } from '../../src/ui/tables'
import { materials } from '../forging/godly'
import { coins } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'
import { SHOP_PAGE } from './ShopCfg'

/** The level whose income sets the prices, which are the same for all players. */
const PRICE_LEVEL = 90

/** Goods whose price is what a player of `PRICE_LEVEL` earns in some minutes of hunting. */
const goods = (
  shopId: string,
  itemId: string,
  { minutes, index }: { minutes: number; index: number },
): ShopGoods => ({
  shopId,
  itemId,
  itemCount: 1,
  maxBuyCount: 10,
  index,
  type: SHOP_PAGE.coins,
  isShow: 1,
  buylv: systems.so_shenzhuang1.opens,
  moneyType: COST_MONEY_TYPE.MONEY_ALL,
  currPrice: Math.round(coins(minutes, PRICE_LEVEL) / 100) * 100,
})

export default rows('ShopCfg', { key: ['shopId'], references: { itemId: 'ItemCfg' } }, [
  goods('god1', materials.appraisal.id, { minutes: 6, index: 201 }),
  goods('god2', materials.release.id, { minutes: 12, index: 202 }),
])
