// The price of boring a gem hole into divine gear (神装打孔), by slot.
import { materials, workshops } from '../forging/godly'
import { rows } from '../rows'

export default rows(
  'GodHoleCostCfg',
  {
    key: (_row, place) => place,
    references: { cost: { to: 'ItemCfg', ids: cost => cost.map(entry => entry.split(',')[0] ?? '') } },
  },
  workshops.flatMap(({ pieces }) => pieces.map(() => ({ cost: [`${materials.drill.id},1`] }))),
)
