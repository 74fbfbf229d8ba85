// How players revive in the lands of the soul rings (魂境).
import { ringLands } from '../cultivation/ringLands'
import { rows } from '../rows'
import { atCamp } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  ringLands.map(({ map }) => ({
    id: map,
    ...atCamp,
  })),
)
