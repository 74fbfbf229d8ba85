import type { EquipRow } from '../../src/items/tables'
import { rings } from '../cultivation/rings'
import { rows } from '../rows'

const RING = 9

export default rows(
  'EquipCfg',
  { key: ['itemId'] },
  rings.map(
    ({ id, name, lv, quality, gives: { magic, magicPars } }): EquipRow => ({
      itemId: id,
      name,
      iconId: 'ring',
      quality,
      type_str: '元神环',
      // it is the spirit itself: nobody finds one, or puts it on
      typeMain: RING,
      otherIndex: -1,
      putSpace: 0,
      itemLv: lv,
      discard: 1,
      ...Object.fromEntries(
        magic.flatMap((attribute, i) => [
          [`mainAttr_${i}`, attribute],
          [`mainAttr_${i}Pars`, magicPars[i] ?? '0'],
        ]),
      ),
    }),
  ),
)
