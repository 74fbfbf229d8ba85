// The parameters of the rare wheel (稀世转盘): the first day of its ranking, and the prize of the best player.
import { LUCKY_STAR, rare } from '../events/wheels'
import { params } from '../rows'

export default params('xishiTurntableConstCfg', { openRankDay: rare.rankDay, mailAward: LUCKY_STAR })
