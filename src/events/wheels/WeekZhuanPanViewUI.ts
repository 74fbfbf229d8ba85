import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { rows } from '../../core/rowQueries'
import { PaidWheelPage } from './PaidWheelPage'

/** The activity that sells the tickets for the wheel. */
const TICKET_SHOP = 'yy_zpzg'

/** The wheel of the weekend (周末转盘). */
export default class WeekZhuanPanView extends PaidWheelPage {
  protected readonly spinRequest = ProtoId.C_283
  protected readonly rows = rows('WeekendTurntableCfg')
  protected readonly rounds = Number(
    DataManager.getData('WeekendConstCfg', 'WeekZhuanPanRefreshCount')?.value ?? 1,
  )
  protected readonly rules = '51'

  protected goShopping(): void {
    EventUtils.instance.emit(EventType.JUMP_WEEK_ZHUANPAN_BUY_PANEL, TICKET_SHOP)
  }
}
