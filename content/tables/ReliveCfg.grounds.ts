// How players revive on the hunting grounds.
import { grounds } from '../grounds'
import { rows } from '../rows'
import { atCamp } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  grounds.map(({ map }) => ({
    id: map,
    ...atCamp,
  })),
)
