import { chests } from '../bosses/skyTower'
import { rows } from '../rows'

export default rows('BossAwardCfg', { points: { reward: 'ItemCfg' } }, chests)
