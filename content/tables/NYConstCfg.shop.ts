// New Year (新春佳节): how many lucky bags a player must spend to call the dragon.
import { BAGS_PER_CALL } from '../events/newYear'
import { params } from '../rows'

export default params('NYConstCfg', { newYearMallMonsterValue: BAGS_PER_CALL })
