import { wealth } from '../newYear'
import { params } from '../rows'

export default params('HuoDongConstCfg', wealth)
