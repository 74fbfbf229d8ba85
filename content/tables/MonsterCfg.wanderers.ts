import { tierOf } from '../grounds'
import { comesTo, wanderers } from '../lairs'
import { rows } from '../rows'
import { boss, points } from './MonsterCfg'

export default rows(
  'MonsterCfg',
  { points },
  wanderers.map(({ id, name, figure, ground, way }) => {
    const { map: mapId, from } = ground
    return boss(id, name, figure, from + 9, comesTo(ground), { ...way(tierOf(ground)), mapId })
  }),
)
