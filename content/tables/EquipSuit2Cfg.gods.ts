import { rows } from '../rows'
import { gearSets } from '../sets'
import { stagesOf } from './EquipSuitCfg'

export default rows(
  'EquipSuit2Cfg',
  { points: { equips: 'EquipCfg' } },
  gearSets.gods.tiers.flatMap((_, tier) => stagesOf(gearSets.gods, tier + 1)),
)
