import { allSets } from '../items/sets'
import { rows } from '../rows'

// What an empty slot tells of itself.
const slots = allSets.flatMap(({ place, type, pieces, tiers }) =>
  pieces.map(([name], slot) => ({
    key: `${place}_${slot}`,
    desc: `${type}·${name}<br/>${tiers[0]?.from}级以上的精英与首领身上可得`,
  })),
)

export default rows(
  'EquipTipsCfg',
  { key: (_row, i) => slots[i]?.key ?? '' },
  slots.map(({ desc }) => ({ desc })),
)
