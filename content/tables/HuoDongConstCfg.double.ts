import { GOOD } from '../events/double'
import { params } from '../rows'

export default params('HuoDongConstCfg', { jinQiuLiHeGoodReward: GOOD.join() })
