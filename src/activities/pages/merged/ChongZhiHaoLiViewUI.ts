import { RECHARGE_PAGE } from '../../../config/constants'
import { ACTIVE_STATUS, COLOR_CONST } from '../../../config/enums'
import { EventProxy } from '../../../core/EventProxy'
import { EventType } from '../../../core/EventType'
import { HtmlUtils } from '../../../core/HtmlUtils'
import { MyUtils } from '../../../core/MyUtils'
import { mark } from '../../../engine/page/PageSkin'
import { PANEL_ID } from '../../../ui/panels/PANEL_ID'
import UIManager from '../../../ui/panels/UIManager'
import type { SubActiveRow } from '../../tables'
import { ActivityPage } from '../ActivityPage'
import { RewardCell } from '../RewardRow'

/** The cents that the player must recharge each day. */
const NEEDED_CENTS = 2000
const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS
const { DEFAULT_MAIN, RED, GREEN } = COLOR_CONST

/** The page of a daily reward for a small recharge (充值豪礼). */
export default class ChongZhiHaoLiView extends ActivityPage {
  readonly itemList = this.list('itemList', RewardCell)
  readonly txt_count = this.rich('txt_count')
  readonly btn_recharge = this.button('btn_recharge', () => this.#click())
  readonly caption = this.label('btn_recharge/Label')
  readonly img_received = this.child('img_received')
  /** The only reward of the activity. */
  subData: SubActiveRow | undefined

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.RECHARGE_SUCCESS, () => this.requestRes())
  }

  protected drawRows([row]: readonly SubActiveRow[]): void {
    this.subData = row
    this.itemList.data = row?.awardMagicPars ?? []
    // `count` has the cents that the player has recharged today
    const missingCents = Math.max(0, NEEDED_CENTS - Number(this.count))
    const missingYuan = MyUtils.GetPreciseDecimal(missingCents / 100, 1)
    const amount = HtmlUtils.setColor(`${missingYuan}元`, Number(missingYuan) > 0 ? RED : GREEN)
    this.txt_count.text = HtmlUtils.setColor(`今日再实充${amount}即可领取奖励`, DEFAULT_MAIN)
    const status = row ? this.statusOf(row) : Active_HasGet
    this.img_received.active = row !== undefined && status === Active_HasGet
    this.btn_recharge.node.active = status === Active_NotGet || status === Active_CanGet
    mark(this.btn_recharge.node, 'news', status === Active_CanGet)
    this.caption.text = status === Active_CanGet ? '领取' : '前往充值'
  }

  #click(): void {
    if (!this.subData) return
    if (this.statusOf(this.subData) === Active_NotGet)
      UIManager.instance?.showPanel(PANEL_ID.ShopPanel, RECHARGE_PAGE)
    else this.claim(this.subData)
  }
}
