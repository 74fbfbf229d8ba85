import { ATT } from '../../config/ATT'
import { RECHARGE_PAGE } from '../../config/constants'
import { ACTIVE_IDS, COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { FestivalPage } from './FestivalPage'
import { EXCHANGE } from './rules'

const { GREEN, RED } = COLOR_CONST
/** The page of the boss finder with rare bosses. */
const RARE_BOSSES = { tab: 1 }
const PAID_TODAY = ATT.attr_todayrecharge_real_rmb
/** The days of the server on which the hall of activities has no sponsorship yet. */
const FIRST_DAYS = 2

/** The page about bosses (瑞雪诛魔): they drop stockings, and more for players with the festival's blessing. */
export default class JieRiKillBossView extends FestivalPage {
  readonly btnKillMonster = this.button('btnKillMonster', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.JzBossPanel, RARE_BOSSES),
  )
  readonly btnExchange = this.button('btnExchange', () =>
    EventUtils.instance.emit(EventType.SKIP_NEWYEAR_PANEL, EXCHANGE),
  )
  readonly imgSkill = this.sprite('imgSkill')
  readonly txtSkill = this.label('txtSkill')
  /** The link to the recharges, which bring the blessing. */
  readonly txtActivityDesc = this.button('txtActivityDesc', () => this.#openRecharge())

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, changes => {
      if (PAID_TODAY in changes) this.#showBlessing()
    })
  }
  override draw(): void {
    super.draw()
    this.txtActivityDesc.text = this.data?.txts ?? ''
    this.#showBlessing()
  }
  #showBlessing(): void {
    const isBlessed = GameAPI.numberOf(PAID_TODAY) > 0
    this.txtSkill.text = isBlessed ? '已激活' : '未激活'
    this.txtSkill.color = isBlessed ? GREEN : RED
    this.imgSkill.gray = !isBlessed
  }
  #openRecharge(): void {
    if (ServerTimeUtils.getOpenServerDay() <= FIRST_DAYS)
      UIManager.instance?.showPanel(PANEL_ID.ShopPanel, RECHARGE_PAGE)
    else
      UIManager.instance?.showPanel(PANEL_ID.ActivityPanel, {
        hdId: ACTIVE_IDS.Activity_kfhd,
        tab: ACTIVE_IDS.Activity_NewMrcz,
      })
  }
}
