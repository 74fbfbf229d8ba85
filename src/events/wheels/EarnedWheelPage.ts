import type { ActivityState } from '../../activities/pages/ActivityPage'
import { COLOR_CONST } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { PopManager } from '../../ui/questions/PopManager'
import { updateDrawDot } from './drawDot'
import type { EarnedWheelRow } from './tables'
import { DRAWN, WHEEL_RULES, WheelPage } from './WheelPage'

const { GREEN, RED, DEFAULT_MAIN } = COLOR_CONST

/** A wheel whose draws the player earns in another place. */
export abstract class EarnedWheelPage extends WheelPage {
  readonly txtCanTurnCount = this.rich('txtCanTurnCount')
  readonly txtAllTimes = this.rich('txtAllTimes')
  readonly btuHelp = this.button('btuHelp', () => PopManager.openRule(DataAPI.getLang(WHEEL_RULES), '提示'))
  readonly btnGet = this.button('btnGet', () => this.goEarning())

  /** Opens that place. */
  protected abstract goEarning(): void

  protected showPrizes(rows: readonly (EarnedWheelRow | undefined)[], list: ActivityState['list']): void {
    this.wheel.show(
      rows.flatMap((row, cell) => {
        if (!row) return []
        const [id, count] = row.item
        return { id, count, isGrand: row.isGrand ?? false, isDrawn: list[cell]?.status === DRAWN }
      }),
    )
  }
  protected showDraws(draws: number): void {
    updateDrawDot(this.data?.id, draws > 0)
    const count = HtmlUtils.setColor(String(draws), draws > 0 ? GREEN : RED)
    this.txtCanTurnCount.text = HtmlUtils.setColor(`可抽奖次数：${count}`, DEFAULT_MAIN)
  }
}
