// The destinies (命格), which players hunt for and wear.
import { EVERY_JOB } from '../../src/config/enums'
import type { EquipRow } from '../../src/items/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { grades, kinds, pieceOf } from '../cultivation/destiny'
import { rows } from '../rows'
import { systems } from '../systems'
import { CATEGORY } from './ItemCfg'

export default rows(
  'EquipCfg',
  { key: ['itemId'] },
  kinds.flatMap(([name, iconId], kind) =>
    grades.map((grade, i): EquipRow => {
      return {
        itemId: pieceOf(kind, i),
        name: `${grade.name}·${name}`,
        quality: grade.quality,
        iconId,
        typeMain: ItemIndex.equipLieMing,
        type_str: '命格',
        otherIndex: ItemIndex.equipLieMing,
        putSpace: kind,
        itemLv: 1,
        needLv: systems.so_lieming.opens,
        // its tip shows this number as the rank
        needZSLv: i + 1,
        needJob: EVERY_JOB,
        classify: CATEGORY.setPieces,
      }
    }),
  ),
)
