// The tips of the empty slots for the pieces of sets.
import { allSets } from '../items/sets'
import { rows } from '../rows'

const slots = allSets.flatMap(({ container, type, pieces, tiers }) =>
  pieces.map(([name], slot) => ({
    key: `${container}_${slot}`,
    desc: `${type}·${name}<br/>${tiers[0]?.from}级以上的精英与首领身上可得`,
  })),
)

export default rows(
  'EquipTipsCfg',
  { key: (_row, i) => slots[i]?.key ?? '' },
  slots.map(({ desc }) => ({ desc })),
)
