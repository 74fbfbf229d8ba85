import { GRAVE } from '../pvp/arenas'
import { WAR_GRAVE, wars } from '../pvp/wars'
import { rows } from '../rows'

// One's side brings one back; the window counts the time until then.
export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  wars.map(({ map, needsGuild }) => ({
    id: map,
    rules: [3],
    rulePars: [['0']],
    delayTime: needsGuild ? WAR_GRAVE : GRAVE,
  })),
)
