import { fields, GRAVE } from '../pvp/arenas'
import { rows } from '../rows'

// One's side brings one back; the window counts the time until then.
export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  fields.map(({ map }) => ({ id: map, rules: [3], rulePars: [['0']], delayTime: GRAVE })),
)
