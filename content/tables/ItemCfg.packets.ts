// The balance of red packets (红包), shown as an item.
import { ACCOUNT } from '../../src/forging/recycling/rules'
import { rows } from '../rows'
import { CATEGORY, CURRENCY, item, WITHOUT_PLACE } from './ItemCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(ACCOUNT, '红包', 'envelope', {
    quality: 5,
    typeMain: CURRENCY,
    type2: WITHOUT_PLACE,
    canUse: 0,
    classify: CATEGORY.currency,
    desc: '回收首领装备所得，可兑换灵符。',
  }),
])
