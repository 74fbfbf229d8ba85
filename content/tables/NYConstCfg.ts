import { params } from '../rows'
import { newYear } from '../wheels'

export default params('NYConstCfg', { newYearZhuanPanRefreshCount: newYear.rounds })
