// The wanderers (奇遇首领): bosses that appear once enough monsters of a kind have been killed.
import { spawnPointOf, wanderers } from '../bosses/lairs'
import { bossLevelOf, tierOf } from '../grounds'
import { rows } from '../rows'
import { boss, references } from './MonsterCfg'

export default rows(
  'MonsterCfg',
  { references },
  wanderers.map(wanderer => {
    const { id, name, figure, ground, way } = wanderer
    return boss(id, name, figure, bossLevelOf(ground), spawnPointOf(wanderer), {
      ...way(tierOf(ground)),
      mapId: ground.map,
    })
  }),
)
