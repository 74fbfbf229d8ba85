// The rewards for the time that a player is online on a day (在线奖励).
import { onlineRewards } from '../activities/guide'
import { rows } from '../rows'

export default rows('onlineRewardsCfg', { references: { awardMagicPars: 'ItemCfg' } }, onlineRewards)
