import { rows } from '../rows'
import { events } from '../world/events'

// The fallen are back at the entrance soon.
export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  events.map(({ map }) => ({ id: map, rules: [0, 1], rulePars: [['0'], ['0', '8000']], delayTime: 0 })),
)
