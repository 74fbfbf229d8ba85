// How players revive in the wars (霸业大厅): the server revives them on their side after a countdown.
import { GRAVE_MS } from '../pvp/arenas'
import { WAR_GRAVE_MS, wars } from '../pvp/wars'
import { rows } from '../rows'
import { byServer } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  wars.map(({ map, needsGuild }) => ({
    id: map,
    ...byServer(needsGuild ? WAR_GRAVE_MS : GRAVE_MS),
  })),
)
