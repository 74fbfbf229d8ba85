import { COST_MONEY_TYPE } from '../../src/config/enums'
import { charms } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'
import { WARDROBE } from '../wardrobe'

/** Each can be had once, for what hunting for these minutes would bring. */
const goods: [item: string, minutes: number][] = [
  ['300301', 240],
  ['300401', 120],
  ['300603', 160],
  ['300511', 60],
]

export default rows(
  'ShopCfg',
  { key: ['shopId'], points: { itemId: 'ItemCfg' } },
  systems[WARDROBE].built
    ? goods.map(([itemId, minutes], i) => ({
        index: 40 + i,
        shopId: `cw_${itemId}`,
        itemId,
        itemCount: 1,
        currPrice: charms(minutes),
        moneyType: COST_MONEY_TYPE.GOLD_ALL,
        type: 2,
        isShow: 1,
        buylv: systems[WARDROBE].opens,
        maxBuyCount: 1,
        lifeMaxCount: 1,
      }))
    : [],
)
