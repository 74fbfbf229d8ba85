import { onlineRewards } from '../activities/guide'
import { rows } from '../rows'

export default rows('onlineRewardsCfg', { points: { awardMagicPars: 'ItemCfg' } }, onlineRewards)
