import type { EquipRow } from '../../src/items/tables'
import { grades, kinds, pieceOf } from '../cultivation/destiny'
import { rows } from '../rows'
import { systems } from '../systems'

const PLACE = 14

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
        typeMain: PLACE,
        type_str: '命格',
        otherIndex: PLACE,
        putSpace: kind,
        itemLv: 1,
        needLv: systems.so_lieming.opens,
        // its rank, as its tip tells it
        needZSLv: i + 1,
        needJob: 3,
        classify: 3,
      }
    }),
  ),
)
