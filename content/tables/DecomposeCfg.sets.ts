// The materials that remain when a piece of a set is taken apart. They strengthen pieces of such sets.
import { type DecomposeRow, GEAR } from '../../src/forging/decompose/tables'
import { kindOf, OTHERS } from '../forging/salvage'
import { allSets, dustyPiecesOf, piecesOf } from '../items/sets'
import { materialOf } from '../materials'
import { rows } from '../rows'
import { systems } from '../systems'

/** The tab that most sets share. */
const SHARED_TAB = 6
/** Some kinds of pieces have a tab of their own: its number is this one plus their `type`. */
const OWN_TABS = 10
let index = 0

export default rows(
  'DecomposeCfg',
  { references: { id: 'EquipCfg', item: 'ItemCfg' } },
  allSets.flatMap(set =>
    set.tiers.flatMap((_, tier) =>
      [...piecesOf(set, tier + 1), ...dustyPiecesOf(set, tier + 1)].map((id, slot): DecomposeRow => {
        const kind = kindOf(set, slot)
        return {
          id,
          type: kind?.type ?? GEAR,
          isShow: 1,
          index: ++index,
          sortIndex: kind ? OWN_TABS + kind.type : SHARED_TAB,
          typeName: kind?.name ?? '套装',
          ...(kind && { openlv: systems[set.system].opens }),
          autoType: kind?.autoType ?? OTHERS,
          item: [[materialOf(set.recycledInto), 1 + tier]],
        }
      }),
    ),
  ),
)
