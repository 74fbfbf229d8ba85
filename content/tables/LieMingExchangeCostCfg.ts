// The destinies (命格) that players buy with crystals, the rarest first.
import { grades, kinds, pieceOf } from '../cultivation/destiny'
import { rows } from '../rows'

export default rows(
  'LieMingExchangeCostCfg',
  { references: { id: 'EquipCfg' } },
  [...grades.entries()]
    .reverse()
    .flatMap(([i, { price }]) => (price ? kinds.map((_, kind) => ({ id: pieceOf(kind, i), price })) : [])),
)
