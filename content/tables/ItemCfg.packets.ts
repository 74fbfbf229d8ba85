import { ACCOUNT } from '../../src/forging/recycling/rules'
import { rows } from '../rows'
import { item } from './ItemCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(ACCOUNT, '红包', 'envelope', {
    // it goes straight into the account
    quality: 5,
    typeMain: 28,
    type2: 2800,
    canUse: 0,
    classify: 101,
    desc: '回收首领装备所得，可兑换灵符。',
  }),
])
