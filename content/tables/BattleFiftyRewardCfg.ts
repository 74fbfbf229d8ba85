import { fiftyPrizes } from '../arenas'
import { rows } from '../rows'

export default rows('BattleFiftyRewardCfg', { key: ['rank'], points: { rewards: 'ItemCfg' } }, [
  ...fiftyPrizes,
])
