// The conditions for entering the valleys of bosses (首领谷). Each opens together with the first hunting ground of its
// region: one level early, so that players can look at it, but no earlier than the boss finder.
import { regions } from '../bosses/lairs'
import { rows } from '../rows'
import { systems } from '../systems'
import { fromLevel } from './MapPublicCfg'

export default rows(
  'MapPublicCfg',
  { references: { id: 'MapCfg' } },
  regions.map(({ from, valley }) =>
    fromLevel(valley.map, Math.max(systems.so_xuanshangBOSS.opens, from - 1)),
  ),
)
