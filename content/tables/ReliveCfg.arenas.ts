// How players revive in the arenas (巅峰战场): the server revives them on their side after a countdown.
import { fields, GRAVE_MS } from '../pvp/arenas'
import { rows } from '../rows'
import { byServer } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  fields.map(({ map }) => ({ id: map, ...byServer(GRAVE_MS) })),
)
