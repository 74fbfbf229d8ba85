import { COLOR_CONST } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { rows } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import { UIPanel } from '../../ui/panels/UIPanel'
import { type GainLine, gainsOfAll, linesOf, Summary, totalLevel } from './mirrors'
import type { ResonanceRow } from './tables'

class LineRow extends Row<GainLine> {
  readonly txtLine = this.label('label')
  show({ text, color }: GainLine): void {
    this.txtLine.text = text
    this.txtLine.color = color
  }
}

/** The window with the attributes of all mirrors, or with the set bonus for their total level. */
export default class BaoJianSultPanel extends UIPanel {
  readonly txtTitle = this.label('txtTitle')
  readonly nodeAll = this.list('nodeAll', LineRow)
  readonly nodeCurrent = this.child('nodeCurrent')
  readonly txtCurrent = this.rich('nodeCurrent/txtCurrent')
  readonly current = this.list('nodeCurrent/rows', LineRow)
  readonly nodeNext = this.child('nodeNext')
  readonly txtNext = this.rich('nodeNext/txtNext')
  readonly next = this.list('nodeNext/rows', LineRow)

  override refresh(params?: { type?: Summary } | null): void {
    const isOverview = (params?.type ?? Summary.ATTRIBUTES) === Summary.ATTRIBUTES
    this.txtTitle.text = isOverview ? '属性总览' : '套装属性'
    this.nodeAll.node.active = isOverview
    if (isOverview) this.nodeAll.data = linesOf(...gainsOfAll())
    const total = totalLevel()
    const bonuses = isOverview ? [] : rows('BaoJianSultCfg')
    const now = bonuses.findLast(({ needLevel }) => needLevel <= total)
    const next = bonuses.find(({ needLevel }) => needLevel > total)
    this.nodeCurrent.active = now !== undefined
    this.nodeNext.active = next !== undefined
    if (now) {
      this.txtCurrent.text = colored(`${nameOf(now)}<color=fbe047>(已激活)</color>`)
      this.current.data = linesOf(now.magics, now.magicsPars)
    }
    if (next) {
      this.txtNext.text = colored(
        `${nameOf(next)}<color=ff0202>(${total}/${next.needLevel})  (未激活)</color>`,
      )
      this.next.data = linesOf(next.magics, next.magicsPars)
    }
  }
}

const nameOf = ({ sultLv }: ResonanceRow): string => `<color=fbe047>兵甲共鸣${sultLv}级</color>`
const colored = (text: string): string => HtmlUtils.setColor(text, COLOR_CONST.DEFAULT_MAIN)
