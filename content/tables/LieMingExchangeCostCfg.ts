import { grades, kinds, pieceOf } from '../cultivation/destiny'
import { rows } from '../rows'

/** What crystals buy, the rarest first. */
export default rows(
  'LieMingExchangeCostCfg',
  { references: { id: 'EquipCfg' } },
  [...grades.entries()]
    .reverse()
    .flatMap(([i, { price }]) => (price ? kinds.map((_, kind) => ({ id: pieceOf(kind, i), price })) : [])),
)
