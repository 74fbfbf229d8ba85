// How players revive on the maps of activities.
import { rows } from '../rows'
import { events } from '../world/events'
import { atEntrance } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  events.map(({ map }) => ({ id: map, ...atEntrance })),
)
