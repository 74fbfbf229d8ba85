import { rows } from '../rows'

const WORN = 2
/** Weapon and clothes are dearer. */
const prices = [20, 20, 10, 10, 10, 10, 10, 10, 10, 10]

export default rows(
  'EquipTouBaoCfg',
  { key: (_row, slot) => `${WORN}_${slot}` },
  prices.map((needPrice, place) => ({ place, needLevel: 0, max: 5, needPrice })),
)
