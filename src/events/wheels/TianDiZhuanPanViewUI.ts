import { ProtoId } from '../../../protocol/ids'
import type { ActivityState } from '../../activities/pages/ActivityPage'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { COLOR_CONST } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { rows } from '../../core/rowQueries'
import { EarnedWheelPage } from './EarnedWheelPage'

/** The number of heavenly treasures, one for each age of the server. */
const TREASURE_COUNT = 8

/** The wheel of the heavenly treasure (天帝转盘), whose draws are earned by hunting for that. */
export default class TianDiZhuanPanView extends EarnedWheelPage {
  protected readonly spinRequest = ProtoId.C_287

  protected showRecord({ id, list }: ActivityState): void {
    const [, draws = 0, openings = 0] = this.numbers()
    this.showPrizes(
      rows('TianDiBaoZangTurntableCfg').filter(({ activity }) => activity === id),
      list,
    )
    this.showDraws(draws)
    this.txtAllTimes.text = HtmlUtils.setColor(
      `再开启天帝宝藏<color=#29F426>${openings}次</color>获得1次转盘次数`,
      COLOR_CONST.DEFAULT_MAIN,
    )
  }

  protected goEarning(): void {
    // only one treasure is open at a time
    for (let i = 1; i <= TREASURE_COUNT; i++)
      if (ActiveManager.instance.getLeftTime(`yy_tdbz${i}`) > 0)
        EventUtils.instance.emit(EventType.JUMP_WEEK_ZHUANPAN_BUY_PANEL, `yy_tdbz${i}`)
  }
}
