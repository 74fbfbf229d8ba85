import { relics } from '../forging/artifacts'
import { rows } from '../rows'

const PLACE = 9

export default rows(
  'EquipTipsCfg',
  { key: (_row, slot) => `${PLACE}_${slot}` },
  relics.map(({ name }) => ({ desc: `圣物·${name}：140级以上的首领身上偶有所得。` })),
)
