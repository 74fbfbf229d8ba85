// The parameters of the holiday wheel (节日转盘).
import { holiday } from '../events/wheels'
import { params } from '../rows'

export default params('FestivalConstCfg', {
  festivalZhuanPanAllCount: holiday.rounds * holiday.rows.length,
  festivalZhuanPanLun: holiday.rounds,
})
