// The price of taking a gem out of divine gear (神装), by slot.
import { materials, workshops } from '../forging/godly'
import { rows } from '../rows'

export default rows(
  'GodGemCostCfg',
  {
    key: (_row, place) => place,
    references: { cost: { to: 'ItemCfg', ids: cost => cost.map(entry => entry.split(',')[0] ?? '') } },
  },
  workshops.flatMap(({ pieces }) => pieces.map(() => ({ cost: [`${materials.release.id},1`] }))),
)
