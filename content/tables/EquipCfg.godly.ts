// Divine gear (神装). Its attributes aren't here, since they are drawn when a player appraises a piece.
import { EVERY_JOB } from '../../src/config/enums'
import type { EquipRow } from '../../src/items/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { pieceId, slotOf, workshops } from '../forging/godly'
import { rows } from '../rows'
import { systems } from '../systems'
import { CATEGORY, glow } from './ItemCfg'

const RED = 6

export default rows(
  'EquipCfg',
  { key: ['itemId'] },
  workshops.flatMap(({ system, pieces }, i) =>
    pieces.map(([name, iconId], n): EquipRow => {
      const putSpace = slotOf(i, n)
      return {
        itemId: pieceId(putSpace),
        name,
        iconId,
        quality: RED,
        typeMain: ItemIndex.shenzhuang,
        type_str: '神装',
        otherIndex: ItemIndex.shenzhuang,
        putSpace,
        itemLv: systems[system].opens,
        needLv: systems[system].opens,
        needJob: EVERY_JOB,
        classify: CATEGORY.otherGear,
        dropEffect: glow(RED),
      }
    }),
  ),
)
