// How players revive in the dens.
import { dens } from '../bosses/dens'
import { rows } from '../rows'
import { atEntrance } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  dens.map(({ map }) => ({ id: map, ...atEntrance })),
)
