import { newYear } from '../events/wheels'
import { params } from '../rows'

export default params('NYConstCfg', { newYearZhuanPanRefreshCount: newYear.rounds })
