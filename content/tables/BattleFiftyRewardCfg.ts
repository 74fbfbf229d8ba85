import { fiftyPrizes } from '../pvp/arenas'
import { rows } from '../rows'

export default rows('BattleFiftyRewardCfg', { key: ['rank'], references: { rewards: 'ItemCfg' } }, [
  ...fiftyPrizes,
])
