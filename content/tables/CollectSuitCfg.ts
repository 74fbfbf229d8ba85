import { collected } from '../collection'
import { rows } from '../rows'

export default rows(
  'CollectSuitCfg',
  { points: { needEquips: 'EquipCfg' } },
  collected.map(({ suit }) => suit),
)
