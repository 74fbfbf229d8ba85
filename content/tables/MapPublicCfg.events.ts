import { rows } from '../rows'
import { events } from '../world/events'
import { fromLevel, whileOpen } from './MapPublicCfg'

export default rows(
  'MapPublicCfg',
  { references: { id: 'MapCfg' } },
  events.map(({ id, map, opens }) => whileOpen(id, fromLevel(map, opens))),
)
