import { params } from '../rows'
import { weekend } from '../wheels'

export default params('WeekendConstCfg', { WeekZhuanPanRefreshCount: weekend.rounds })
