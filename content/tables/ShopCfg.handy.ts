import { COST_MONEY_TYPE } from '../../src/config/enums'
import { ELIXIR, GUARD, HANDY_FROM, WHIRL } from '../items/handy'
import { coins } from '../progression'
import { rows } from '../rows'

/** In the shop they follow the strongest potion, which has this place. */
const BESIDE_POTIONS = 8

/** What one costs, in minutes of hunting. */
const prices = [
  [ELIXIR.id, 0.4],
  [WHIRL.id, 2],
  [GUARD.id, 2],
] as const

export default rows(
  'ShopCfg',
  { key: ['shopId'], references: { itemId: 'ItemCfg' } },
  prices.map(([itemId, minutes], i) => ({
    shopId: `h${i + 1}`,
    itemId,
    itemCount: 1,
    currPrice: coins(minutes, HANDY_FROM),
    maxBuyCount: 99,
    moneyType: COST_MONEY_TYPE.MONEY_ALL,
    type: 1,
    isShow: 1,
    buylv: HANDY_FROM,
    index: BESIDE_POTIONS,
  })),
)
