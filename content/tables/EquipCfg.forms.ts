import type { EquipRow } from '../../src/items/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { allForms, pieceOf } from '../cultivation/forms'
import { rows } from '../rows'

/** Colours from blue on. */
const FIRST = 2

// What they give stands in the rows of their levels.
export default rows(
  'EquipCfg',
  { key: ['itemId'] },
  allForms.flatMap(of =>
    of.forms.map(
      ([name, iconId, words], i): EquipRow => ({
        itemId: pieceOf(of, i + 1),
        name,
        iconId,
        quality: Math.min(7, FIRST + i),
        typeMain: ItemIndex.doulihudun,
        typeTwo: Number(of.kind),
        type_str: of.type,
        otherIndex: ItemIndex.doulihudun,
        putSpace: of.slot,
        itemLv: i + 1,
        canTakeOff: 0,
        equipTips: `${words}随${of.type}的等级化形，属性在${of.type}中提升。`,
      }),
    ),
  ),
)
