import { regions } from '../bosses/lairs'
import { rows } from '../rows'
import { systems } from '../systems'
import { fromLevel } from './MapPublicCfg'

// Not before one knows of them.
export default rows(
  'MapPublicCfg',
  { references: { id: 'MapCfg' } },
  regions.map(({ from, valley }) =>
    fromLevel(valley.map, Math.max(systems.so_xuanshangBOSS.opens, from - 1)),
  ),
)
