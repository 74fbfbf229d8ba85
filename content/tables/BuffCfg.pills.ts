import { pills, stateOf } from '../items/pills'
import { rows } from '../rows'

export default rows(
  'BuffCfg',
  { references: { id: 'BuffWordsCfg' } },
  pills.map(({ factor }) => ({ id: stateOf(factor), icon: `1410${factor}`, needShow: 1 as const })),
)
