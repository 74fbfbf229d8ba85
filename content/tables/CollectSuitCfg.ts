// The bonuses for handing in all pieces of a set and tier to the collection (收藏).
import { collected } from '../items/collection'
import { rows } from '../rows'

export default rows(
  'CollectSuitCfg',
  // the bonuses of all tiers add up, so a tier needn't give more than the one before
  { references: { needEquips: 'EquipCfg' }, levels: false },
  collected.map(({ suit }) => suit),
)
