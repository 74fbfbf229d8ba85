// The books of the healing spell (治疗术). Each teaches one level, and players read them in their order.
import { EVERY_JOB } from '../../src/config/enums'
import type { ItemRow } from '../../src/items/tables'
import { healingBooks, MAX_HEALING_LEVEL } from '../combat/healing'
import { PAGE } from '../forging/furnace'
import { rows } from '../rows'
import { CATEGORY, glow } from './ItemCfg'
import { PLACE } from './SkillCfg.healing'

/** The `typeMain` of books, and the `typeTwo` of those that are read in order. */
const BOOK = 39
const VOLUME = 3900

export default rows(
  'ItemCfg',
  { key: ['itemId'], references: { instead: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  healingBooks.map(
    ({ id, name, lv, from }): ItemRow => ({
      itemId: id,
      name,
      iconId: 'book-aura',
      quality: 4,
      typeMain: BOOK,
      typeTwo: VOLUME,
      stack: 99,
      discard: 1,
      classify: CATEGORY.material,
      dropEffect: glow(4),
      canUse: 1,
      needJob: EVERY_JOB,
      // the first one has no level, since players can get it early as a gift
      ...(lv > 1 && { needLv: from }),
      showPoint: 1,
      useAttr: ['M_ReadVolume'],
      // the skill, 1 for the book that teaches it, and how many books follow this one
      useAttrPars: [PLACE, lv === 1 ? 1 : 0, MAX_HEALING_LEVEL - lv],
      // a player who has read it already gets a page, which helps to make other books
      instead: [PAGE, 1],
      desc: lv === 1 ? '研读后学会治疗术，危急之时可保性命。' : `研读后治疗术升至${lv}级。须先读完前面各册。`,
    }),
  ),
)
