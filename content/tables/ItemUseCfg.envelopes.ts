import { packetOf, recharges } from '../items/boxes'
import { rows } from '../rows'

export default rows(
  'ItemUseCfg',
  { references: { id: 'ItemCfg' } },
  recharges.map(yuan => ({ id: packetOf(yuan), master: 3 })),
)
