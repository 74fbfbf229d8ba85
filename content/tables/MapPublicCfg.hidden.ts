import { nameOf } from '../bosses/charts'
import { hiddenMaps } from '../bosses/hiddenMaps'
import { rows } from '../rows'
import { fromLevel, withTicket } from './MapPublicCfg'

export default rows(
  'MapPublicCfg',
  { references: { id: 'MapCfg' } },
  hiddenMaps.map(one => withTicket(one.ticket, nameOf(one), fromLevel(one.map, one.from))),
)
