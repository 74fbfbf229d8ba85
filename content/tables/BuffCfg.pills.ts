// The buffs that show that an experience pill (经验丹) works.
import type { Row } from '../../src/config/tables'
import { buffOf, pills } from '../items/pills'
import { rows } from '../rows'

export default rows(
  'BuffCfg',
  { references: { id: 'BuffWordsCfg' } },
  pills.map(({ factor }): Row<'BuffCfg'> => ({ id: buffOf(factor), icon: `1410${factor}`, needShow: 1 })),
)
