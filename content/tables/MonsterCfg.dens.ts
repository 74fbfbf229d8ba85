// The bosses of the dens.
import { dens, promised } from '../bosses/dens'
import { tierAt } from '../drops'
import * as ways from '../grounds/ways'
import { rows } from '../rows'
import { boss, references } from './MonsterCfg'

export default rows(
  'MonsterCfg',
  { references },
  dens.flatMap(({ map, holders }) =>
    holders.map(holder => {
      const { id, name, figure, level, way, at, drops } = holder
      return {
        ...boss(id, name, figure, level, at, { ...ways.boss(...way)(tierAt(level)), mapId: map }),
        drops,
        rewards: promised(holder),
      }
    }),
  ),
)
