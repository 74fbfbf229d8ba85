import { params } from '../rows'
import { LUCKY_STAR, rare } from '../wheels'

export default params('xishiTurntableConstCfg', { openRankDay: rare.rankDay, mailAward: LUCKY_STAR })
