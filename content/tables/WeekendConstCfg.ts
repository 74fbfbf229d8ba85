// The weekend wheel (周末转盘): the number of its rounds.
import { weekend } from '../events/wheels'
import { params } from '../rows'

export default params('WeekendConstCfg', { WeekZhuanPanRefreshCount: weekend.rounds })
