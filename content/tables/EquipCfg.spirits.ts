// The spirits (器灵), which players collect and wear.
import { EVERY_JOB } from '../../src/config/enums'
import { groups, YOUNG } from '../../src/cultivation/spirits/groups'
import type { EquipRow } from '../../src/items/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { EMPEROR, grades, kinds, spiritOf } from '../forging/spirits'
import { rows } from '../rows'
import { systems } from '../systems'
import { CATEGORY } from './ItemCfg'

const spirit = (
  kind: number,
  columns: Pick<EquipRow, 'itemId' | 'name' | 'quality' | 'itemLv'> & Partial<EquipRow>,
): EquipRow => ({
  iconId: kinds[kind]?.icon ?? '',
  typeMain: ItemIndex.qiling,
  type_str: '器灵',
  otherIndex: ItemIndex.qiling,
  // the first of the slots for its kind
  putSpace: groups[kind]?.[0] ?? 0,
  needLv: systems.so_qiling.opens,
  needJob: EVERY_JOB,
  classify: CATEGORY.setPieces,
  ...columns,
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
