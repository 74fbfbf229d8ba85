// How players revive in the trial tower (天关). The fight of the floor begins again.
import { floors } from '../bosses/trial'
import { rows } from '../rows'
import { atEntrance } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  floors.map(({ map }) => ({ id: map, ...atEntrance })),
)
