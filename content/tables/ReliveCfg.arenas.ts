import { fields } from '../arenas'
import { rows } from '../rows'

// One's side brings one back. The window closes with that; its own countdown is a little longer.
export default rows(
  'ReliveCfg',
  { points: { id: 'MapCfg' } },
  fields.map(({ map }) => ({ id: map, rules: [3], rulePars: [['0']], delayTime: 7_000 })),
)
