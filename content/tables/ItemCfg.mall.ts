// The coin of the supreme mall (屠龙币).
import { rows } from '../rows'
import { item } from './ItemCfg'

/** All monsters drop this coin for a week after a merge. */
export const DRAGON_COIN = '250301'

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(DRAGON_COIN, '屠龙币', 'dragon-head', {
    quality: 5,
    canUse: 0,
    stack: 9999,
    desc: '合服之后七日内，各处妖兽与首领身上可得。可在至尊商城兑换珍宝。',
  }),
])
