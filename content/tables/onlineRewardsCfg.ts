import { onlineRewards } from '../activities/guide'
import { rows } from '../rows'

export default rows('onlineRewardsCfg', { references: { awardMagicPars: 'ItemCfg' } }, onlineRewards)
