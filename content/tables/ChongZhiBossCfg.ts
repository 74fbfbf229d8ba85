import { preyOf, wanderers } from '../lairs'
import { rows } from '../rows'

export default rows(
  'ChongZhiBossCfg',
  { points: { id: 'MapCfg', freshBoosA: 'MonsterCfg', preyA: 'MonsterCfg' } },
  wanderers.map(wanderer => {
    const { id, ground, prey, count } = wanderer
    return {
      id: ground.map,
      freshBoosA: id,
      freshCountA: count,
      preyA: preyOf(wanderer),
      freshNameA: ground.monsters[prey]?.name ?? '',
    }
  }),
)
