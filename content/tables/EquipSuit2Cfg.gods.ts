// The set bonuses of the gear of gods and demons (神魔装备).
import { gearSets } from '../items/sets'
import { rows } from '../rows'
import { stagesOf } from './EquipSuitCfg'

export default rows(
  'EquipSuit2Cfg',
  { references: { equips: 'EquipCfg' } },
  gearSets.gods.tiers.flatMap((_, tier) => stagesOf(gearSets.gods, tier + 1)),
)
