// New Year (新春佳节): the rounds of its wheel.
import { newYear } from '../events/wheels'
import { params } from '../rows'

export default params('NYConstCfg', { newYearZhuanPanRefreshCount: newYear.rounds })
