import { rows } from '../rows'
import { wars } from '../wars'

// One's side brings one back. The window closes with that; its own countdown is a little longer.
export default rows(
  'ReliveCfg',
  { points: { id: 'MapCfg' } },
  wars.map(({ map }) => ({ id: map, rules: [3], rulePars: [['0']], delayTime: 12_000 })),
)
