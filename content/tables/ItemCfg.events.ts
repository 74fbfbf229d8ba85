// The stone of heaven (补天神石), which players find during an activity.
import { EVERY_JOB } from '../../src/config/enums'
import { ITEM_ID } from '../../src/items/things/ItemConst'
import { rows } from '../rows'
import { CATEGORY, item, POTION } from './ItemCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(ITEM_ID.HDSS_ID, '补天神石', 'crystal-cluster', {
    quality: 3,
    typeMain: POTION,
    canUse: 1,
    classify: CATEGORY.treasure,
    needJob: EVERY_JOB,
    batchUseAttr: 'M_AddMoney',
    useAttr: ['M_AddMoney'],
    useAttrPars: [3],
    desc: '补天所余的神石，洞天福地中可得。打开可得绑定元宝，等级越高越多。',
  }),
])
