// Lucky oil (幸运油), which makes the highest damage more frequent.
import { EVERY_JOB } from '../../src/config/enums'
import { MOST_LUCK, OIL, RISKY } from '../items/luck'
import { rows } from '../rows'
import { CATEGORY, item, POTION } from './ItemCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(OIL, '幸运油', 'round-bottom-flask', {
    typeMain: POTION,
    quality: 4,
    canUse: 1,
    classify: CATEGORY.treasure,
    needJob: EVERY_JOB,
    useAttr: ['M_AddLucky'],
    useAttrPars: [1, MOST_LUCK],
    desc: `涂抹兵刃，有机会使幸运提升1点，最高${MOST_LUCK}点。幸运越高，越容易打出最高攻击，也越难再提升；达到${RISKY}点后，失败会降低1点。`,
    desc2: '精英与首领身上偶有所得，灵符商城有售。',
  }),
])
