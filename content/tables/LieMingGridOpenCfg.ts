// The slots for worn destinies (命格): the conditions and the price of opening each.
import { slots } from '../cultivation/destiny'
import { rows } from '../rows'

export default rows(
  'LieMingGridOpenCfg',
  { key: (_row, slot) => slot },
  slots.map(([zslv, cost, openDays]) => ({ zslv, cost, openDays })),
)
