import { points } from '../activities'
import { params } from '../rows'

export default params('HuoDongConstCfg', { moPoGiftRewardShenHunMap: points })
