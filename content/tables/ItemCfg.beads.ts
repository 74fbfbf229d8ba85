// The bead that players buy to feed their holy beast (驯兽灵珠).
import { EVERY_JOB } from '../../src/config/enums'
import { rows } from '../rows'
import { PEARL } from '../tracks/holyBeast'
import { item } from './ItemCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(PEARL.id, '驯兽灵珠', 'crystal-ball', {
    quality: 5,
    canUse: 1,
    needJob: EVERY_JOB,
    needExp: PEARL.points,
    openType: ['open', 'UseXunShouZhuPop'],
    desc: '一枚抵得上十枚驯兽珠。',
  }),
])
