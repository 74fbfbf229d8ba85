import { groups } from '../../src/cultivation/spirits/groups'
import type { EquipRow } from '../../src/items/tables'
import { rows } from '../rows'
import { grades, kinds, spiritOf } from '../spirits'
import { systems } from '../systems'

const PLACE = 30

export default rows(
  'EquipCfg',
  { key: ['itemId'] },
  kinds.flatMap(({ name, icon }, kind) =>
    grades.map((grade, i): EquipRow => {
      return {
        itemId: spiritOf(kind, i),
        name: `${grade.name}·${name}`,
        quality: grade.quality,
        iconId: icon,
        typeMain: PLACE,
        type_str: '器灵',
        otherIndex: PLACE,
        putSpace: groups[kind]?.[0] ?? 0,
        itemLv: i + 1,
        needLv: systems.so_qiling.opens,
        needJob: 3,
        classify: 3,
      }
    }),
  ),
)
