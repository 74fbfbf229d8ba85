// The prizes of the trial tower (天关).
import { EVERY_JOB } from '../../src/config/enums'
import type { ItemRow } from '../../src/items/tables'
import { prizes } from '../bosses/trial'
import { books } from '../combat/skills'
import { materialOf } from '../materials'
import { rows } from '../rows'
import type { SystemId } from '../systems'
import { CATEGORY, choice, item, POTION } from './ItemCfg'

/** How many of the skill books, from the last one back, count as advanced. */
const ADVANCED = 4
const prize: Partial<ItemRow> = {
  typeMain: POTION,
  canUse: 1,
  classify: CATEGORY.treasure,
  needJob: EVERY_JOB,
  showPoint: 1,
}

const systemsOfChoice: SystemId[] = ['so_qianghua', 'so_baoshi', 'so_fabao', 'so_chibang']

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(prizes.rebirth, '高级转生材料', 'lotus-flower', {
    ...prize,
    quality: 4,
    batchUseAttr: 'M_AddExp',
    useAttr: ['M_AddExp'],
    useAttrPars: [12],
    desc: '脱胎换骨之物，天关五层所藏。炼化后可得大量经验，等级越高，所得越多。',
  }),
  item(prizes.book, '高级技能书', 'book-aura', {
    ...prize,
    quality: 4,
    ...choice(books.slice(-ADVANCED).map(book => [book, 1])),
    desc: '天关十层所藏的秘卷，打开后任选一册本门高深武学。',
  }),
  item(prizes.axe, '盘古斧', 'battle-axe', {
    ...prize,
    quality: 5,
    batchUseAttr: 'M_AddMoney',
    useAttr: ['M_AddMoney'],
    useAttrPars: [25],
    desc: '开天巨斧留下的一道斧影，天关十五层所藏。一斧劈开金山，可得大量绑定元宝，等级越高越多。',
  }),
  item(prizes.soul, '首饰魂石', 'gem-pendant', {
    ...prize,
    quality: 5,
    ...choice(systemsOfChoice.map(system => [materialOf(system), 12])),
    desc: '封在首饰中的器魂，天关顶层所藏。唤醒后任选一种培养材料。',
  }),
])
