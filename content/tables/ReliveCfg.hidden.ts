// How players revive on the hidden maps (隐境).
import { hiddenMaps } from '../bosses/hiddenMaps'
import { rows } from '../rows'
import { atEntrance } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  hiddenMaps.map(({ map }) => ({ id: map, ...atEntrance })),
)
