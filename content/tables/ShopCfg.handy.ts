// The elixir (太和丹) and the two talismans (御风符, 金刚符), sold for coins.
import { COST_MONEY_TYPE } from '../../src/config/enums'
import type { ShopGoods } from '../../src/ui/tables'
import { ELIXIR, GUARD, HANDY_FROM, WHIRL } from '../items/handy'
import { coins } from '../progression'
import { rows } from '../rows'
import { SHOP_PAGE } from './ShopCfg'

/** The position of the strongest potion in the shop, so that they follow it. */
const AFTER_POTIONS = 8

/** The price of each in minutes of hunting. */
const prices = [
  [ELIXIR.id, 0.4],
  [WHIRL.id, 2],
  [GUARD.id, 2],
] as const

export default rows(
  'ShopCfg',
  { key: ['shopId'], references: { itemId: 'ItemCfg' } },
  prices.map(
    ([itemId, minutes], i): ShopGoods => ({
      shopId: `h${i + 1}`,
      itemId,
      itemCount: 1,
      currPrice: coins(minutes, HANDY_FROM),
      maxBuyCount: 99,
      moneyType: COST_MONEY_TYPE.MONEY_ALL,
      type: SHOP_PAGE.coins,
      isShow: 1,
      buylv: HANDY_FROM,
      index: AFTER_POTIONS,
    }),
  ),
)
