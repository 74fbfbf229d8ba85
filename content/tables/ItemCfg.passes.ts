// The experience of battle passes (战令经验).
import { ITEM_ID } from '../../src/items/things/ItemConst'
import { rows } from '../rows'
import { item } from './ItemCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(ITEM_ID.ZL_EXP, '战令经验', 'upgrade', {
    quality: 4,
    desc: '提升通行证或合服战令的等级。',
    canUse: 0,
  }),
])
