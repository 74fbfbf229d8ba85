import { weekend } from '../events/wheels'
import { params } from '../rows'

export default params('WeekendConstCfg', { WeekZhuanPanRefreshCount: weekend.rounds })
