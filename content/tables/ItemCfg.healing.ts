import type { ItemRow } from '../../src/items/tables'
import { HIGHEST, volumes } from '../combat/healing'
import { PAGE } from '../forging/furnace'
import { rows } from '../rows'
import { glow } from './ItemCfg'
import { PLACE } from './SkillCfg.healing'

const BOOK = 39
/** Each teaches one level, in their order. */
const VOLUME = 3900

export default rows(
  'ItemCfg',
  { key: ['itemId'], references: { instead: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  volumes.map(
    ({ id, name, lv, from }): ItemRow => ({
      itemId: id,
      name,
      iconId: 'book-aura',
      quality: 4,
      typeMain: BOOK,
      typeTwo: VOLUME,
      stack: 99,
      discard: 1,
      classify: 103,
      dropEffect: glow(4),
      canUse: 1,
      needJob: 3,
      // the first comes as a gift, too
      ...(lv > 1 && { needLv: from }),
      showPoint: 1,
      useAttr: ['M_ReadVolume'],
      useAttrPars: [PLACE, lv === 1 ? 1 : 0, HIGHEST - lv],
      // what one has read by then is a page for other books
      instead: [PAGE, 1],
      desc: lv === 1 ? '研读后学会治疗术，危急之时可保性命。' : `研读后治疗术升至${lv}级。须先读完前面各册。`,
    }),
  ),
)
