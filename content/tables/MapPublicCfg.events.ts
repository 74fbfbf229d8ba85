// The conditions for entering the maps of activities.
import { rows } from '../rows'
import { events } from '../world/events'
import { fromLevel, whileOpen } from './MapPublicCfg'

export default rows(
  'MapPublicCfg',
  { references: { id: 'MapCfg' } },
  events.map(({ id, map, opens }) => whileOpen(id, fromLevel(map, opens))),
)
