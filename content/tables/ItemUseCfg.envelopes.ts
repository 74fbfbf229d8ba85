// Quick use (快捷使用) of red envelopes that count as a recharge.
import { EVERY_JOB } from '../../src/config/enums'
import { packetOf, recharges } from '../items/boxes'
import { rows } from '../rows'

export default rows(
  'ItemUseCfg',
  { references: { id: 'ItemCfg' } },
  recharges.map(yuan => ({ id: packetOf(yuan), master: EVERY_JOB })),
)
