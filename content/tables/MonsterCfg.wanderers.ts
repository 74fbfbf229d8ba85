// The wanderers (奇遇首领): bosses that appear once enough monsters of a kind have been killed.
import { spawnPointOf, wanderers } from '../bosses/lairs'
import { tierOf } from '../grounds'
import { rows } from '../rows'
import { boss, references } from './MonsterCfg'

export default rows(
  'MonsterCfg',
  { references },
  wanderers.map(wanderer => {
    const { id, name, figure, ground, way } = wanderer
    const { map: mapId, from } = ground
    return boss(id, name, figure, from + 9, spawnPointOf(wanderer), { ...way(tierOf(ground)), mapId })
  }),
)
