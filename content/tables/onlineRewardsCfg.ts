import { onlineRewards } from '../guide'
import { rows } from '../rows'

export default rows('onlineRewardsCfg', { points: { awardMagicPars: 'ItemCfg' } }, onlineRewards)
