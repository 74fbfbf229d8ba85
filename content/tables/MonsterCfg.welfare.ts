import * as ways from '../grounds/ways'
import { rows } from '../rows'
import { squares } from '../welfare'
import { boss, points } from './MonsterCfg'

export default rows(
  'MonsterCfg',
  { points },
  squares.map(({ map, boss: id, title, figure, way, level, place }) =>
    boss(id, title, figure, level, place.boss, {
      ...ways.boss(...way)(Math.ceil(level / 10)),
      mapId: map,
    }),
  ),
)
