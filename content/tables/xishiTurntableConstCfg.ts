import { LUCKY_STAR, rare } from '../events/wheels'
import { params } from '../rows'

export default params('xishiTurntableConstCfg', { openRankDay: rare.rankDay, mailAward: LUCKY_STAR })
