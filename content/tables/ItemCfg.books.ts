// The skill books (技能书). There is one for each place in the list of skills: every job learns its own skill from it.
import { EVERY_JOB } from '../../src/config/enums'
import type { ItemRow } from '../../src/items/tables'
import { books } from '../combat/skills'
import { PAGE } from '../forging/furnace'
import { rows } from '../rows'
import { CATEGORY, glow } from './ItemCfg'
import mage from './SkillCfg.mage'
import taoist from './SkillCfg.taoist'
import warrior from './SkillCfg.warrior'

/** The `typeMain` of books. */
const BOOK = 39

/** The names of each job's skills, in the order of their places. */
const names = [warrior, mage, taoist].map(({ entries }) =>
  entries.flatMap(([, { lv, name }]) => (lv === 1 ? name : [])),
)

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
      classify: CATEGORY.material,
      dropEffect: glow(3),
      canUse: 1,
      needJob: EVERY_JOB,
      showPoint: 1,
      useAttr: ['M_StudySkill'],
      useAttrPars: [place],
      // a player whose skill has no levels left gets a page, which helps to make another book
      instead: [PAGE, 1],
      desc: '技能熟练之后研读，可更进一层。',
    }),
  ),
)
