// The conditions for entering the moonlit island (苍月岛) and the secret realm (太古秘境).
import { island, realm } from '../bosses/secretRealms'
import { rows } from '../rows'
import { fromLevel, whileOpen } from './MapPublicCfg'

export default rows(
  'MapPublicCfg',
  { references: { id: 'MapCfg' } },
  [island, realm].map(({ id, map, opens }) => whileOpen(id, fromLevel(map, opens))),
)
