import { rows } from '../rows'
import { PEARL } from '../tracks/holyBeast'
import { item } from './ItemCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(PEARL.id, '驯兽灵珠', 'crystal-ball', {
    quality: 5,
    canUse: 1,
    needJob: 3,
    needExp: PEARL.points,
    openType: ['open', 'UseXunShouZhuPop'],
    desc: '一枚抵得上十枚驯兽珠。',
  }),
])
