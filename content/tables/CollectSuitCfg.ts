import { collected } from '../items/collection'
import { rows } from '../rows'

export default rows(
  'CollectSuitCfg',
  // a tier comes on top of those before it
  { references: { needEquips: 'EquipCfg' }, levels: false },
  collected.map(({ suit }) => suit),
)
