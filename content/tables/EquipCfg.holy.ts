import type { EquipRow } from '../../src/items/tables'
import { holyPieces } from '../cultivation/holy'
import { rows } from '../rows'

const HOLY = 8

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
      // they are names of places: nobody finds one, or puts it on
      typeMain: HOLY,
      otherIndex: -1,
      putSpace: place,
      itemLv: grade + 1,
      discard: 1,
    }),
  ),
)
