// What players get for pieces of sets that they recycle (回收).
import type { RecycleRow } from '../../src/core/tables'
import { allSets, dustyPiecesOf, type GearSet, gearSets, piecesOf } from '../items/sets'
import { coins } from '../progression'
import { rows } from '../rows'
import { BOUND_MONEY } from './RecycleCfg'

/** The tab and the kind of most sets in the window. */
const usual = { type: 0, recyleType: 6 }
/** The tabs and kinds of sets that have a tab of their own. */
const ownTabs = new Map<GearSet, typeof usual>([
  [gearSets.zodiac, { type: 2, recyleType: 7 }],
  [gearSets.gods, { type: 3, recyleType: 8 }],
])
/** The coins for a piece, as minutes of hunting. */
const WORTH = 0.5

export default rows(
  'RecycleCfg',
  { references: { id: 'EquipCfg' } },
  allSets.flatMap(set =>
    set.tiers.flatMap(({ from }, tier) =>
      [...piecesOf(set, tier + 1), ...dustyPiecesOf(set, tier + 1)].map(
        (id): RecycleRow => ({
          id,
          ...(ownTabs.get(set) ?? usual),
          getMoney: coins(WORTH, from),
          moneyType: BOUND_MONEY,
        }),
      ),
    ),
  ),
)
