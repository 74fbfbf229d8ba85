import { wealth } from '../events/newYear'
import { params } from '../rows'

export default params('HuoDongConstCfg', wealth)
