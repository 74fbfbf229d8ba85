import { island, realm } from '../bosses/secretRealms'
import { rows } from '../rows'
import { fromLevel, whileOpen } from './MapPublicCfg'

export default rows(
  'MapPublicCfg',
  { references: { id: 'MapCfg' } },
  [island, realm].map(({ id, map, opens }) => whileOpen(id, fromLevel(map, opens))),
)
