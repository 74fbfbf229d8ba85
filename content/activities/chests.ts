// Chests that one finds locked. Whoever pays for the key gets things for which the shops take much more.

import type { Drop } from '../../src/world/tables'
import { ITEM } from '../items/ids'
import { materials } from '../materials'
import { type SystemId, systems } from '../systems'

type Things = readonly (readonly [id: string, count: number])[]

export interface Chest {
  id: string
  name: string
  icon: string
  quality: number
  /** The level from which on it is found. */
  from: number
  /** What the key is paid with, as `useAttrPars` says it. */
  pays: 'spendMoney' | 'spendGold'
  things: Things
  /** Small enough to be opened by a word, without looking into it first. */
  isSmall?: true
  desc?: string
}

/** The first level that has any. */
const FIRST = 15
/** The part of the shops' prices that a key takes. */
export const KEY = 0.4

/** `count` of the material of each of these systems that is built. */
const food = (count: number, ...ids: SystemId[]): Things =>
  ids.filter(id => systems[id].built).flatMap(id => (materials[id] ? [[materials[id].id, count]] : []))

const merchant = (tier: number, name: string, quality: number, from: number, ...ids: SystemId[]): Chest => ({
  id: `31200${tier}`,
  name: `行商${name}`,
  icon: `strongbox_${tier}`,
  quality,
  from,
  pays: 'spendMoney',
  things: food(3, ...ids),
})

/** Merchants lost theirs wherever there are beasts; each holds what travellers of its land look for. */
const merchants = [
  merchant(1, '木箱', 2, FIRST, 'so_qianghua', 'so_chibang'),
  merchant(2, '铜箱', 3, 40, 'so_qianghua', 'so_chongwu', 'so_fabao'),
  merchant(3, '银箱', 3, 60, 'so_fumo', 'so_fabao', 'so_zuji'),
  merchant(4, '金箱', 4, 110, 'so_fumo', 'so_juexing', 'so_guanghuan'),
  merchant(5, '玉箱', 5, 150, 'so_zhuzai', 'so_xianqi', 'so_cuilian'),
]

const lucky: Chest = {
  id: '312009',
  name: '福运宝箱',
  icon: 'locked-chest',
  quality: 5,
  from: FIRST,
  pays: 'spendGold',
  things: [
    [ITEM.insightPill, 5],
    [ITEM.purse, 5],
    [ITEM.revivalPearl, 2],
  ],
}

const purse: Chest = {
  id: '312010',
  name: '旅人皮匣',
  icon: 'strongbox_1',
  quality: 1,
  from: FIRST,
  pays: 'spendMoney',
  things: food(2, 'so_qianghua'),
  isSmall: true,
  desc: '匣上有锁，付清锁钱，便得匣中两枚强化石。',
}

export const chests: readonly Chest[] = [...merchants, lucky, purse]

/** Strong ones guard them now and then, in percent; bosses more often. */
export function chestsAt(level: number, { isBoss = false } = {}): Drop[] {
  const own = merchants.findLast(({ from }) => from <= level)
  if (!own) return []
  return [
    [own.id, isBoss ? 20 : 6],
    [lucky.id, isBoss ? 12 : 2],
    [purse.id, isBoss ? 10 : 4],
  ]
}
