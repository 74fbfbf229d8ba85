// The tips of the empty slots for relics (仙器圣物).
import { ItemIndex } from '../../src/items/things/ItemConst'
import { relics } from '../forging/artifacts'
import { rows } from '../rows'

export default rows(
  'EquipTipsCfg',
  { key: (_row, slot) => `${ItemIndex.xianQi}_${slot}` },
  relics.map(({ name }) => ({ desc: `圣物·${name}：140级以上的首领身上偶有所得。` })),
)
