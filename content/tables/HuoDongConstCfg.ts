// Activities: how many points a purchase of each gift brings.
import { points } from '../activities/rows'
import { params } from '../rows'

export default params('HuoDongConstCfg', { moPoGiftRewardShenHunMap: points })
