import type { RecycleRow } from '../../src/core/tables'
import { allSets, dustyPiecesOf, type GearSet, gearSets, piecesOf } from '../items/sets'
import { coins } from '../progression'
import { rows } from '../rows'

const BOUND_MONEY = 1
/** The tab and the kind of most, and of those with a tab of their own. */
const usual = { type: 0, recyleType: 6 }
const own = new Map<GearSet, typeof usual>([
  [gearSets.zodiac, { type: 2, recyleType: 7 }],
  [gearSets.gods, { type: 3, recyleType: 8 }],
])
/** Minutes of hunting that a piece is worth. */
const WORTH = 0.5

export default rows(
  'RecycleCfg',
  { references: { id: 'EquipCfg' } },
  allSets.flatMap(set =>
    set.tiers.flatMap(({ from }, tier) =>
      [...piecesOf(set, tier + 1), ...dustyPiecesOf(set, tier + 1)].map(
        (id): RecycleRow => ({
          id,
          ...(own.get(set) ?? usual),
          getMoney: coins(WORTH, from),
          moneyType: BOUND_MONEY,
        }),
      ),
    ),
  ),
)
