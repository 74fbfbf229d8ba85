import { chests } from '../bosses/skyTower'
import { rows } from '../rows'

export default rows('BossAwardCfg', { references: { reward: 'ItemCfg' } }, chests)
