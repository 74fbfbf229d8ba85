import type { EquipRow } from '../../src/items/tables'
import { dipper, dustyOf, gearSets, roomAt } from '../items/sets'
import { rows } from '../rows'
import { glow } from './ItemCfg'

const { stars } = gearSets

// Without a colour: nobody knows yet what they are.
export default rows(
  'EquipCfg',
  { key: ['itemId'] },
  stars.tiers.flatMap(({ from, name }, tier) =>
    dipper.map(
      (constellation, i): EquipRow => ({
        itemId: dustyOf(tier + 1, i),
        name: `${name}·蒙尘${constellation}`,
        quality: 0,
        iconId: 'uncertainty',
        typeMain: stars.place,
        type_str: stars.type,
        discard: 1,
        otherIndex: stars.place,
        putSpace: i * roomAt.length,
        itemLv: tier + 1,
        needLv: from,
        classify: 3,
        dropEffect: glow(1),
        equipTips: '星尘未拂，不知何物。鉴定后可知其真容，偶尔更上一阶。',
      }),
    ),
  ),
)
