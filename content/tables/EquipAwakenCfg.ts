import type { AwakenRow } from '../../src/items/worn/tables'
import { holyPiece } from '../holy'
import { materialOf } from '../materials'
import { rows } from '../rows'
import { giftsOf, priceOf, slotsOf, topOf } from '../slots'

const ID = 'so_juexing'
const HOLY = 8
const TOP = topOf(ID)

/** What each place is good at besides: its attribute, and how much each level adds. */
const traits = [
  ['mingZhongValue', 1, '命中'],
  ['shanBiValue', 1, '闪避'],
  ['shanBiValue', 1, '闪避'],
  ['mingZhongValue', 1, '命中'],
  ['baoJiRate', 0.001, '暴击率'],
  ['baoJiRate', 0.001, '暴击率'],
  ['mingZhongValue', 1, '命中'],
] as const

export default rows(
  'EquipAwakenCfg',
  { key: ['place', 'level'], points: { itemIds: 'ItemCfg', defaultEquip: 'EquipCfg' } },
  slotsOf(ID).flatMap(place =>
    Array.from({ length: TOP + 1 }, (_, level): AwakenRow => {
      const [trait = '', each = 0, name = ''] = traits[place] ?? []
      const amount = Math.round(level * each * 1000) / 1000
      const [ids, values] = giftsOf(ID, place, level)
      return {
        weiDu: [HOLY],
        place,
        level,
        defaultEquip: holyPiece(place, level),
        ...(level < TOP && { itemIds: [materialOf(ID)], itemCounts: [priceOf(ID, level + 1).pieces] }),
        ...(level && { magicAttr: [...ids, trait], magicAttrPars: [...values, amount] }),
        ...(level && { desc1: `${name}+${each < 1 ? `${Math.round(amount * 1000) / 10}%` : amount}` }),
      }
    }),
  ),
)
