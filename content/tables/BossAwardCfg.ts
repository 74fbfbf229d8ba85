import { rows } from '../rows'
import { chests } from '../skyTower'

export default rows('BossAwardCfg', { points: { reward: 'ItemCfg' } }, chests)
