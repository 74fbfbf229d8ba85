import { CALLS_AFTER } from '../newYear'
import { params } from '../rows'

export default params('NYConstCfg', { newYearMallMonsterValue: CALLS_AFTER })
