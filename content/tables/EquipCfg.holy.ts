// The holy artifacts (圣器), one for each slot and grade of awakening (觉醒).
import type { EquipRow } from '../../src/items/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { holyPieces } from '../cultivation/holy'
import { rows } from '../rows'

export default rows(
  'EquipCfg',
  { key: ['itemId'] },
  holyPieces.map(
    ({ id, name, icon, place, grade }): EquipRow => ({
      itemId: id,
      name,
      iconId: icon,
      quality: 3 + grade,
      type_str: '圣器',
      // they only name and picture a slot at its grade: players never have them as items
      typeMain: ItemIndex.shengqi,
      otherIndex: -1,
      putSpace: place,
      itemLv: grade + 1,
      discard: 1,
    }),
  ),
)
