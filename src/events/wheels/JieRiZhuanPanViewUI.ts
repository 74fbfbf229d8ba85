import { ProtoId } from '../../../protocol/ids'
import type { ActivityState } from '../../activities/pages/ActivityPage'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_IDS, ACTIVE_STATUS, COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { SECOND_TRACK, TRIAL } from '../newyear/rules'
import { EarnedWheelPage } from './EarnedWheelPage'

const CELL_COUNT = 10
const inMain = (text: string): string => HtmlUtils.setColor(text, COLOR_CONST.DEFAULT_MAIN)
const constant = (id: string): number => Number(DataManager.getData('FestivalConstCfg', id)?.value ?? 0)

/** The wheel of the holidays (假日转盘), whose draws are earned by recharging. */
export default class JieRiZhuanPanView extends EarnedWheelPage {
  protected readonly spinRequest = ProtoId.C_289
  readonly txtChongZhi = this.rich('txtChongZhi')
  /** The number of remaining draws; unknown before the first record, when only the server can check it. */
  #drawsLeft: number | undefined
  #isFinished = false

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.RECHARGE_SUCCESS, () => this.requestRes())
  }

  protected showRecord({ list }: ActivityState): void {
    const [made = 0, round = 0, draws = 0, yuan = 0] = this.numbers()
    this.showPrizes(
      list.slice(0, CELL_COUNT).map(({ id }) => DataManager.getData('FestivalTurntableCfg', id)),
      list,
    )
    const rounds = constant('festivalZhuanPanLun')
    const maxDraws = constant('festivalZhuanPanAllCount')
    const drawsMade = CELL_COUNT * (round - 1) + made
    this.#drawsLeft = draws
    this.#isFinished = round === rounds && made === CELL_COUNT
    // the wheel ends after `maxDraws`, even if the player has earned more
    this.showDraws(Math.min(draws, maxDraws - drawsMade))
    this.txtAllTimes.text = inMain(`再充值<color=#29F426>${yuan}元</color>获得1次转盘次数`)
    this.txtAllTimes.node.active = drawsMade + draws < maxDraws
    this.txtChongZhi.text = inMain(`转盘剩余重置次数：${rounds - round}`)
  }

  protected override spin(): void {
    if (this.#drawsLeft === 0) MsgManager.showErrorText('抽奖次数不足')
    else if (this.#isFinished) MsgManager.showErrorText('抽奖已结束')
    else super.spin()
  }

  protected goEarning(): void {
    const { instance } = ActiveManager
    const isTrackForSale =
      instance.activeOpenByCfg(TRIAL) &&
      instance.getSubActiveStatus(TRIAL, SECOND_TRACK) !== ACTIVE_STATUS.Active_HasGet
    // first the recharge that opens the second track of the trials, and after it the daily ones
    const tab = isTrackForSale ? TRIAL : ACTIVE_IDS.Activity_NewMrcz
    UIManager.instance?.showPanel(PANEL_ID.ActivityPanel, { hdId: ACTIVE_IDS.Activity_kfhd, tab })
  }
}
