import { params } from '../rows'
import { holiday } from '../wheels'

export default params('FestivalConstCfg', {
  festivalZhuanPanAllCount: holiday.rounds * holiday.rows.length,
  festivalZhuanPanLun: holiday.rounds,
})
