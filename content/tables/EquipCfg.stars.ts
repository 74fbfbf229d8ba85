// The dusty pieces of the constellations (蒙尘星宿). Identifying one turns it into a piece of `EquipCfg.sets.ts`.
import type { EquipRow } from '../../src/items/tables'
import { CONSTELLATIONS, dustyIdOf, gearSets, STARS_FOR_SLOT } from '../items/sets'
import { rows } from '../rows'
import { CATEGORY, glow } from './ItemCfg'

const { stars } = gearSets

export default rows(
  'EquipCfg',
  { key: ['itemId'] },
  stars.tiers.flatMap(({ from, name }, tier) =>
    CONSTELLATIONS.map(
      (constellation, i): EquipRow => ({
        itemId: dustyIdOf(tier + 1, i),
        name: `${name}·蒙尘${constellation}`,
        quality: 0,
        iconId: 'uncertainty',
        typeMain: stars.container,
        type_str: stars.type,
        discard: 1,
        otherIndex: stars.container,
        // the first slot of the constellation: only the identified piece has one of its own
        putSpace: i * STARS_FOR_SLOT.length,
        itemLv: tier + 1,
        needLv: from,
        classify: CATEGORY.setPieces,
        // the light of the next better colour
        dropEffect: glow(1),
        equipTips: '星尘未拂，不知何物。鉴定后可知其真容，偶尔更上一阶。',
      }),
    ),
  ),
)
