// The rings of the primal spirit (元神环), one for each of its levels.
import type { EquipRow } from '../../src/items/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { rings } from '../cultivation/rings'
import { rows } from '../rows'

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
      // they only show the spirit at its level: players never have them as items
      typeMain: ItemIndex.xianQi,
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
