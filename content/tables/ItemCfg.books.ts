import type { ItemRow } from '../../src/items/tables'
import { books } from '../combat/skills'
import { PAGE } from '../forging/furnace'
import { rows } from '../rows'
import { glow } from './ItemCfg'
import mage from './SkillCfg.mage'
import taoist from './SkillCfg.taoist'
import warrior from './SkillCfg.warrior'

const BOOK = 39

/** The skills of a job by their places. */
const names = [warrior, mage, taoist].map(({ entries }) =>
  entries.flatMap(([, { lv, name }]) => (lv === 1 ? name : [])),
)

// One book for each place among the skills: every job reads its own skill in it.
export default rows(
  'ItemCfg',
  { key: ['itemId'], references: { instead: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  books.map(
    (itemId, place): ItemRow => ({
      itemId,
      name: names.map(own => `《${own[place]}》`).join(','),
      iconId: 'spell-book',
      quality: 3,
      typeMain: BOOK,
      stack: 99,
      discard: 1,
      classify: 103,
      dropEffect: glow(3),
      canUse: 1,
      needJob: 3,
      showPoint: 1,
      useAttr: ['M_StudySkill'],
      useAttrPars: [place],
      // with one more than the skill has levels left one makes that of another
      instead: [PAGE, 1],
      desc: '技能熟练之后研读，可更进一层。',
    }),
  ),
)
