import { CALLS_AFTER } from '../events/newYear'
import { params } from '../rows'

export default params('NYConstCfg', { newYearMallMonsterValue: CALLS_AFTER })
