import { GEAR } from '../../src/forging/decompose/tables'
import { volumes } from '../combat/healing'
import { books } from '../combat/skills'
import { IRON, ironIn, PAGE } from '../forging/furnace'
import { ITEM } from '../items/ids'
import { rows } from '../rows'
import equipment from './EquipCfg'

// Gear becomes iron, and a boss's has a pearl in it; a book that one has learned by heart becomes a page.
const BOOKS = 21

/** Tabs by how many attributes of its own a piece has. */
const tabs = ['普通', '精炼', '首领']
/** By themselves ordinary pieces go in two kinds, as when they are sold. */
const kindOf = (rolls: number, slot: number): number => (rolls ? rolls + 2 : slot < 2 ? 1 : 2)

const all = equipment.entries.length

export default rows('DecomposeCfg', { references: { id: ['ItemCfg', 'EquipCfg'], item: 'ItemCfg' } }, [
  ...equipment.entries.map(([id, { needLv = 1, rolls = 0, putSpace }], i) => ({
    id,
    type: GEAR,
    isShow: 1 as const,
    sortIndex: rolls + 1,
    typeName: tabs[rolls] ?? '',
    // the best on top
    index: all - i,
    autoType: kindOf(rolls, putSpace),
    item: [[IRON, ironIn(needLv, rolls)] as const, ...(rolls > 1 ? [[ITEM.spiritPearl, 1] as const] : [])],
  })),
  ...[...books, ...volumes.map(({ id }) => id)].map((id, index) => ({
    id,
    type: BOOKS,
    isShow: 1 as const,
    sortIndex: 9,
    typeName: '技能书',
    index,
    item: [[PAGE, 1] as const],
  })),
])
