// The items of the double festival (双旦庆典): stockings with prizes, and bells for its exchange.
import { EVERY_JOB } from '../../src/config/enums'
import { BELL, STOCKING } from '../events/double'
import { rows } from '../rows'
import { CATEGORY, item, POTION } from './ItemCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(STOCKING, '冬礼袜', 'socks', {
    quality: 4,
    typeMain: POTION,
    canUse: 1,
    classify: CATEGORY.treasure,
    needJob: EVERY_JOB,
    showPoint: 1,
    stack: 999,
    batchUseAttr: 'M_OpenStocking',
    useAttr: ['M_OpenStocking'],
    desc: '鼓鼓囊囊的一只袜子，不知装了什么。双旦庆典期间开启，另有累计好礼。',
  }),
  item(BELL, '冬铃', 'ringing-bell', {
    quality: 4,
    canUse: 0,
    stack: 999,
    desc: '系在冬礼袜里的小铃铛，可在双旦庆典的“至尊兑换”中换取宝物，来年仍可使用。',
  }),
])
