// The chests for cleared layers of the sky tower (通天塔).
import { chests } from '../bosses/skyTower'
import { rows } from '../rows'

export default rows('BossAwardCfg', { references: { reward: 'ItemCfg' } }, chests)
