// Items that help a player on: experience, coins, extensions of bag and storage, and boxes with equipment of choice.
// `M_AddExp` and `M_AddMoney` give what a player gains in this many minutes of hunting at his level.
import { EVERY_JOB, JOB } from '../../src/config/enums'
import type { ItemRow } from '../../src/items/tables'
import { boxOf, pieceEndings } from '../drops'
import { grounds } from '../grounds'
import { ITEM } from '../items/ids'
import { rows } from '../rows'
import { CATEGORY, choice, item, POTION } from './ItemCfg'

const gain = (itemId: string, name: string, iconId: string, more: Partial<ItemRow>): ItemRow =>
  item(itemId, name, iconId, {
    typeMain: POTION,
    canUse: 1,
    classify: CATEGORY.treasure,
    needJob: EVERY_JOB,
    ...more,
  })

/** The `typeTwo` by which the daily uses of the insight pill are counted. */
const INSIGHT = 2906

/** Extensions turn into purses for players whose bag or storage has its full size. */
const extension: Partial<ItemRow> = { quality: 3, instead: [ITEM.purse, 3] }

/** What a tier's box offers to a job. */
const piecesFor = (tier: number, job: JOB) =>
  pieceEndings
    .filter(piece => [EVERY_JOB, job].includes(Number(piece.charAt(0))))
    .map(piece => [`EB${tier}${piece}`, 1] as const)

export default rows('ItemCfg', { key: ['itemId'] }, [
  gain(ITEM.insightPill, '悟道丹', 'meditation', {
    quality: 2,
    typeTwo: INSIGHT,
    // as many as a day's welfare cards and packs bring
    typeTwoTimes: 30,
    batchUseAttr: 'M_AddExp',
    useAttr: ['M_AddExp'],
    useAttrPars: [1],
    desc: '服下可得经验，等级越高，所悟越多。每日限用三十枚。',
  }),
  gain(ITEM.purse, '钱袋', 'swap-bag', {
    quality: 1,
    batchUseAttr: 'M_AddMoney',
    useAttr: ['M_AddMoney'],
    useAttrPars: [2],
    desc: '打开可得绑定元宝。等级越高，装得越满。',
  }),
  gain(ITEM.bagExtension, '背包扩展符', 'knapsack', {
    ...extension,
    batchUseAttr: 'M_AddPackage',
    useAttr: ['M_AddPackage'],
    useAttrPars: [5],
    desc: '背包增加五格。',
  }),
  gain(ITEM.storageExtension, '仓库扩展符', 'locked-chest', {
    ...extension,
    batchUseAttr: 'M_AddStorage',
    useAttr: ['M_AddStorage'],
    useAttrPars: [10],
    desc: '仓库增加十格。',
  }),
  ...grounds.map(({ boss }, i) =>
    gain(boxOf(i + 1), `${boss.gear}宝匣`, `open-treasure-chest_${i + 1}`, {
      quality: 4,
      needLv: Math.max(1, i * 10),
      showPoint: 1,
      ...choice(...[JOB.ZHANSHI, JOB.FASHI, JOB.DAOSHI].map(job => piecesFor(i + 1, job))),
      desc: `打开后任选一件${boss.gear}装备。`,
    }),
  ),
])
