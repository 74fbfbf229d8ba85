import type { RecycleRow } from '../../src/core/tables'
import { coins } from '../progression'
import { rows } from '../rows'
import { allSets, dustyPiecesOf, piecesOf } from '../sets'

const BOUND_MONEY = 1
const SETS = 6
/** Minutes of hunting that a piece is worth. */
const WORTH = 0.5

export default rows(
  'RecycleCfg',
  { points: { id: 'EquipCfg' } },
  allSets.flatMap(set =>
    set.tiers.flatMap(({ from }, tier) =>
      [...piecesOf(set, tier + 1), ...dustyPiecesOf(set, tier + 1)].map(
        (id): RecycleRow => ({
          id,
          type: 0,
          recyleType: SETS,
          getMoney: coins(WORTH, from),
          moneyType: BOUND_MONEY,
        }),
      ),
    ),
  ),
)
