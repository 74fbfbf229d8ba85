// The prices of insuring a piece of equipment (装备投保), by slot.
import type { Row } from '../../src/config/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { rows } from '../rows'

/** The prices in charms; weapon and clothes cost more. */
const prices = [20, 20, 10, 10, 10, 10, 10, 10, 10, 10]

export default rows(
  'EquipTouBaoCfg',
  { key: (_row, slot) => `${ItemIndex.equip}_${slot}` },
  prices.map((needPrice, place): Row<'EquipTouBaoCfg'> => ({ place, needLevel: 0, max: 5, needPrice })),
)
