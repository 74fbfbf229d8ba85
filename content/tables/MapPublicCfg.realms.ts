import { rows } from '../rows'
import { island, realm } from '../secretRealms'
import { fromLevel, whileOpen } from './MapPublicCfg'

export default rows(
  'MapPublicCfg',
  { points: { id: 'MapCfg' } },
  [island, realm].map(({ id, map, opens }) => whileOpen(id, fromLevel(map, opens))),
)
