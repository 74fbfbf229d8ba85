import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { rows } from '../../core/rowQueries'
import { PaidWheelPage } from './PaidWheelPage'
import { WHEEL_RULES } from './WheelPage'

/** The activity that sells the tickets for the wheel. */
const TICKET_SHOP = 'kf_dwzg'

/** The wheel of the new year (新春转盘). */
export default class NYZhuanPanView extends PaidWheelPage {
  protected readonly spinRequest = ProtoId.C_275
  protected readonly rows = rows('NYWheelCfg')
  protected readonly rounds = Number(
    DataManager.getData('NYConstCfg', 'newYearZhuanPanRefreshCount')?.value ?? 1,
  )
  protected readonly rules = WHEEL_RULES

  protected goShopping(): void {
    EventUtils.instance.emit(EventType.SKIP_NEWYEAR_PANEL, TICKET_SHOP)
  }
}
