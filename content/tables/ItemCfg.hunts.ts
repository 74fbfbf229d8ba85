// The items of the treasure hunts (寻宝): what pays for them, and some of their prizes.
import { EVERY_JOB } from '../../src/config/enums'
import { BOX_KEY, CASKET, LOTUS, TREASURE_TOKEN } from '../events/hunts'
import { newestMaterials } from '../materials'
import { HIGHEST_LEVEL } from '../progression'
import { rows } from '../rows'
import { CATEGORY, choice, item, POTION } from './ItemCfg'

/** The contents of the casket: thirty pieces of any system's material. */
const contents = newestMaterials(HIGHEST_LEVEL, Number.POSITIVE_INFINITY).map(id => [id, 30] as const)

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(BOX_KEY, '寻宝钥匙', 'key', {
    quality: 4,
    stack: 999,
    canUse: 0,
    desc: '开启天命宝匣所用。周五至周日，击败首领有机会寻得。',
  }),
  item(LOTUS, '天山雪莲', 'lotus', {
    quality: 4,
    typeMain: POTION,
    canUse: 1,
    classify: CATEGORY.medicine,
    needJob: EVERY_JOB,
    useAttr: ['M_AddHp'],
    useAttrPars: [1],
    useCD: 'hp',
    useCDPars: 4_000,
    desc: '长于雪线之上，服之生命尽复。与玩家交手时至多一成。',
  }),
  item(TREASURE_TOKEN, '天帝令牌', 'star-medal', {
    quality: 4,
    stack: 999,
    canUse: 0,
    desc: '探寻天帝宝藏所用。周二至周四，击败首领有机会寻得。',
  }),
  item(CASKET, '天命锦匣', 'jewel-crown', {
    quality: 5,
    typeMain: POTION,
    canUse: 1,
    needJob: EVERY_JOB,
    classify: CATEGORY.treasure,
    showPoint: 1,
    // the same list for each job
    ...choice(contents, contents, contents),
    desc: '宝匣见底，方得此物。打开后任选一种材料三十份。',
  }),
])
