// The forms of blade (玄兵), seal (玉玺) and dragon soul (龙魂), which players get with the levels of these systems.
import type { EquipRow } from '../../src/items/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { allForms, pieceOf } from '../cultivation/forms'
import { rows } from '../rows'

/** The colour of the first form: blue. */
const FIRST_COLOUR = 2

// They have no attributes here, since the rows of the systems' levels have them.
export default rows(
  'EquipCfg',
  { key: ['itemId'] },
  allForms.flatMap(system =>
    system.forms.map(
      ([name, iconId, words], i): EquipRow => ({
        itemId: pieceOf(system, i + 1),
        name,
        iconId,
        quality: Math.min(7, FIRST_COLOUR + i),
        typeMain: ItemIndex.doulihudun,
        typeTwo: Number(system.kind),
        type_str: system.type,
        otherIndex: ItemIndex.doulihudun,
        putSpace: system.slot,
        itemLv: i + 1,
        canTakeOff: 0,
        equipTips: `${words}随${system.type}的等级化形，属性在${system.type}中提升。`,
      }),
    ),
  ),
)
