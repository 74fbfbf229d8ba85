// How players revive in the valleys of bosses (首领谷).
import { regions } from '../bosses/lairs'
import { rows } from '../rows'
import { atCamp } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  regions.map(({ valley: { map } }) => ({
    id: map,
    ...atCamp,
  })),
)
