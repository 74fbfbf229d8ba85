// The double festival (双旦庆典): the prizes that its page shows among the best.
import { POPULAR_OPENINGS } from '../events/double'
import { params } from '../rows'

export default params('HuoDongConstCfg', { jinQiuLiHeGoodReward: POPULAR_OPENINGS.join() })
