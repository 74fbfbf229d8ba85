// The order that allows one more fight of three against three (问鼎令).
import { EVERY_JOB } from '../../src/config/enums'
import { TRIO_ORDER } from '../pvp/arenas'
import { rows } from '../rows'
import { systems } from '../systems'
import { CATEGORY, item, POTION } from './ItemCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(TRIO_ORDER, '问鼎令', 'stone-tablet', {
    typeMain: POTION,
    canUse: 1,
    classify: CATEGORY.treasure,
    needJob: EVERY_JOB,
    quality: 3,
    needLv: systems.so_wendingtianxia.opens,
    useAttr: ['M_AddWenDingPKCount'],
    useAttrPars: [1],
    desc: '使用后，今日可多参加一场“问鼎天下”。',
  }),
])
