import { groups, YOUNG } from '../../src/cultivation/spirits/groups'
import type { EquipRow } from '../../src/items/tables'
import { EMPEROR, grades, kinds, spiritOf } from '../forging/spirits'
import { rows } from '../rows'
import { systems } from '../systems'

const PLACE = 30

const spirit = (
  kind: number,
  own: Pick<EquipRow, 'itemId' | 'name' | 'quality' | 'itemLv'> & Partial<EquipRow>,
): EquipRow => ({
  iconId: kinds[kind]?.icon ?? '',
  typeMain: PLACE,
  type_str: '器灵',
  otherIndex: PLACE,
  putSpace: groups[kind]?.[0] ?? 0,
  needLv: systems.so_qiling.opens,
  needJob: 3,
  classify: 3,
  ...own,
})

export default rows('EquipCfg', { key: ['itemId'] }, [
  ...kinds.flatMap(({ name }, kind) =>
    grades.map((grade, i) =>
      spirit(kind, {
        itemId: spiritOf(kind, i),
        name: `${grade.name}·${name}`,
        quality: grade.quality,
        itemLv: i + 1,
      }),
    ),
  ),
  spirit(EMPEROR, {
    itemId: YOUNG,
    name: '幼生·帝灵',
    quality: grades[0]?.quality ?? 0,
    itemLv: 0,
    equipTips: '帝灵每逢五级，须引幼灵入体方能再进一步。',
  }),
])
