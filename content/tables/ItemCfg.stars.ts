// The stone that protects a piece of a constellation while it is recast (护星石).
import { GUARD } from '../cultivation/constellations'
import { rows } from '../rows'
import { item } from './ItemCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(GUARD, '护星石', 'ringed-planet', {
    quality: 4,
    canUse: 0,
    stack: 999,
    desc: '重铸星宿装备时放入，重铸后的品阶不会低于当前。',
  }),
])
