import { GOOD } from '../double'
import { params } from '../rows'

export default params('HuoDongConstCfg', { jinQiuLiHeGoodReward: GOOD.join() })
