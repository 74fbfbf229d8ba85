// The conditions for entering the hidden maps (隐境).
import { nameOf } from '../bosses/charts'
import { hiddenMaps } from '../bosses/hiddenMaps'
import { rows } from '../rows'
import { fromLevel, withTicket } from './MapPublicCfg'

export default rows(
  'MapPublicCfg',
  { references: { id: 'MapCfg' } },
  hiddenMaps.map(hidden => withTicket(hidden.ticket, nameOf(hidden), fromLevel(hidden.map, hidden.from))),
)
