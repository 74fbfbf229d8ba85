import type { RecycleRow } from '../../src/core/tables'
import { coins } from '../progression'
import { rows } from '../rows'
import { allSets, pieceOf } from '../sets'

const BOUND_MONEY = 1
const SETS = 6
/** Minutes of hunting that a piece is worth. */
const WORTH = 0.5

export default rows(
  'RecycleCfg',
  { points: { id: 'EquipCfg' } },
  allSets.flatMap(set =>
    set.tiers.flatMap(({ from }, tier) =>
      set.pieces.map(
        (_, slot): RecycleRow => ({
          id: pieceOf(set, tier + 1, slot),
          type: 0,
          recyleType: SETS,
          getMoney: coins(WORTH, from),
          moneyType: BOUND_MONEY,
        }),
      ),
    ),
  ),
)
