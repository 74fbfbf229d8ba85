// The welfare bosses (福利首领).
import { squares } from '../bosses/welfare'
import { tierAt } from '../drops'
import * as ways from '../grounds/ways'
import { rows } from '../rows'
import { boss, references } from './MonsterCfg'

export default rows(
  'MonsterCfg',
  { references },
  squares.map(({ map, boss: id, title, figure, way, level, place }) =>
    boss(id, title, figure, level, place.boss, {
      ...ways.boss(...way)(tierAt(level)),
      mapId: map,
    }),
  ),
)
