// How players revive on the moonlit island (苍月岛) and in the secret realm (太古秘境).
import { island, realm } from '../bosses/secretRealms'
import { rows } from '../rows'
import { atEntrance } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  [island, realm].map(({ map }) => ({
    id: map,
    ...atEntrance,
  })),
)
