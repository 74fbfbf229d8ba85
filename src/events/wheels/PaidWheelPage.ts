import type { ActivityState } from '../../activities/pages/ActivityPage'
import { COLOR_CONST } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import ItemCell from '../../items/cells/ItemCell'
import ItemCostComp from '../../ui/costs/ItemCostComp'
import { PopManager } from '../../ui/questions/PopManager'
import { updateDrawDot } from './drawDot'
import type { WheelRow } from './tables'
import { DRAWN, ON_WHEEL, WheelPage } from './WheelPage'

/**
 * A wheel whose draws cost items, each draw more than the one before. Each prize can be won once in a round, and the
 * number of rounds is limited.
 */
export abstract class PaidWheelPage extends WheelPage {
  protected abstract readonly rows: readonly WheelRow[]
  /** The number of all rounds. */
  protected abstract readonly rounds: number
  /** The id of the text with its rules. */
  protected abstract readonly rules: string
  /** Opens the shop for the items that a draw costs. */
  protected abstract goShopping(): void

  readonly cost = this.part('cost', ItemCostComp)
  readonly txtEmpty = this.label('txtEmpty')
  readonly txtAllTimes = this.rich('txtAllTimes')
  /** The grand prize. */
  readonly manJi = this.part('manJi', ItemCell)
  readonly btuHelp = this.button('btuHelp', () => PopManager.openRule(DataAPI.getLang(this.rules), '提示'))
  readonly btnGet = this.button('btnGet', () => this.goShopping())

  protected showRecord({ list }: ActivityState): void {
    const [made = 0, resets = 0] = this.numbers()
    this.wheel.show(
      this.rows.map(({ item: [id, count], isGrand = false }, cell) => ({
        id,
        count,
        isGrand,
        isDrawn: list[cell]?.status === DRAWN,
      })),
    )
    const [preview] = this.data?.showreward ?? []
    if (preview) this.manJi.init({ id: String(preview[0]), count: preview[1] }, { showBinded: false })
    // the first round needs no reset
    const resetsLeft = this.rounds - 1 - resets
    this.txtAllTimes.text = HtmlUtils.setColor(
      `剩余重置次数：${HtmlUtils.setColor(String(resetsLeft), COLOR_CONST.GREEN)}`,
      COLOR_CONST.DEFAULT_MAIN,
    )
    const hasDraws = resetsLeft !== 0 || list.some(({ status }) => status === ON_WHEEL)
    this.wheel.isOpen = hasDraws
    this.wheel.checkBox.node.active = hasDraws
    for (const { node } of [this.cost, this.txtAllTimes]) node.active = hasDraws
    this.txtEmpty.node.active = !hasDraws
    const [costId, costCount] = this.rows[made]?.costItem[0] ?? []
    // the last draw of the last round was made
    if (!costId || !costCount) {
      updateDrawDot(this.data?.id, false)
      return
    }
    this.cost.txt_xhlabel.text = '当前转盘消耗：'
    this.cost.init(costId, costCount)
    updateDrawDot(this.data?.id, hasDraws && this.cost.getCostReady())
  }
}
