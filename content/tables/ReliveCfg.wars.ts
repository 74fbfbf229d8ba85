import { GRAVE } from '../arenas'
import { rows } from '../rows'
import { WAR_GRAVE, wars } from '../wars'

// One's side brings one back; the window counts the time until then.
export default rows(
  'ReliveCfg',
  { points: { id: 'MapCfg' } },
  wars.map(({ map, needsGuild }) => ({
    id: map,
    rules: [3],
    rulePars: [['0']],
    delayTime: needsGuild ? WAR_GRAVE : GRAVE,
  })),
)
