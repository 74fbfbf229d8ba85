// The double festival (双旦庆典): the numbers of opened stockings whose rewards its page announces.
import { ANNOUNCED_OPENINGS } from '../events/double'
import { params } from '../rows'

export default params('HuoDongConstCfg', { jinQiuLiHeGoodReward: ANNOUNCED_OPENINGS.join() })
