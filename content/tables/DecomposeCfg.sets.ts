import { GEAR } from '../../src/forging/decompose/tables'
import { materialOf } from '../materials'
import { rows } from '../rows'
import { allSets, dustyPiecesOf, piecesOf } from '../sets'

// What is left of a piece of a set feeds what makes such pieces stronger.

const SETS = 6
let index = 0

export default rows(
  'DecomposeCfg',
  { points: { id: 'EquipCfg', item: 'ItemCfg' } },
  allSets.flatMap(set =>
    set.tiers.flatMap((_, tier) =>
      [...piecesOf(set, tier + 1), ...dustyPiecesOf(set, tier + 1)].map(id => ({
        id,
        type: GEAR,
        isShow: 1 as const,
        index: ++index,
        sortIndex: SETS,
        typeName: '套装',
        autoType: SETS,
        item: [[materialOf(set.leaves), 1 + tier] as const],
      })),
    ),
  ),
)
