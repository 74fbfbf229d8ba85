// The materials that remain when equipment and skill books are taken apart in the furnace (分解).
import { type DecomposeRow, GEAR } from '../../src/forging/decompose/tables'
import { healingBooks } from '../combat/healing'
import { books } from '../combat/skills'
import { IRON, ironIn, PAGE } from '../forging/furnace'
import { ITEM } from '../items/ids'
import { rows } from '../rows'
import equipment from './EquipCfg'

/** The `type` of skill books. */
const BOOKS = 21

/** The tabs, by the number of random attributes that a piece has. */
const tabs = ['普通', '精炼', '首领']
/**
 * The kind in the settings of automatic salvage (`AutoDecomposeCfg`): 1 for ordinary weapons and clothes, 2 for other
 * ordinary pieces, 3 for fine pieces, 4 for those of bosses.
 */
function kindOf(rolls: number, slot: number): number {
  if (rolls) return rolls + 2
  return slot < 2 ? 1 : 2
}

const count = equipment.entries.length

export default rows('DecomposeCfg', { references: { id: ['ItemCfg', 'EquipCfg'], item: 'ItemCfg' } }, [
  ...equipment.entries.map(
    ([id, { needLv = 1, rolls = 0, putSpace }], i): DecomposeRow => ({
      id,
      type: GEAR,
      isShow: 1,
      sortIndex: rolls + 1,
      typeName: tabs[rolls] ?? '',
      // the best pieces come first
      index: count - i,
      autoType: kindOf(rolls, putSpace),
      item: [[IRON, ironIn(needLv, rolls)] as const, ...(rolls > 1 ? [[ITEM.spiritPearl, 1] as const] : [])],
    }),
  ),
  ...[...books, ...healingBooks.map(({ id }) => id)].map(
    (id, index): DecomposeRow => ({
      id,
      type: BOOKS,
      isShow: 1,
      sortIndex: 9,
      typeName: '技能书',
      index,
      item: [[PAGE, 1] as const],
    }),
  ),
])
