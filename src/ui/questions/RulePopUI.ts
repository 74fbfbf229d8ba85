import { HtmlUtils } from '../../core/HtmlUtils'
import { elementOf } from '../../engine/page/PageSkin'
import { UIPanel } from '../panels/UIPanel'
import { ScrollBarComp } from '../widgets/ScrollBarComp'

/** The rules of a feature, behind its "?" button. */
export default class RulePop extends UIPanel {
  readonly txtTitle = this.label('txtTitle')
  readonly txtContent = this.rich('view/txtContent')
  readonly view = this.scroll('view')
  readonly bar = this.part('bar', ScrollBarComp)
  readonly btnUp = this.button('btnUp', () => this.#turn(-1))
  readonly btnDown = this.button('btnDown', () => this.#turn(1))

  override refresh({ msg = '', title = '提示' }: { msg?: string; title?: string } = {}): void {
    this.txtTitle.text = title
    this.txtContent.text = HtmlUtils.setHtmlTextColor(HtmlUtils.dealText(msg))
    this.view.scrollToTop()
    const isLong = this.view.getMaxScrollOffset().y > 0
    this.btnUp.node.active = isLong
    this.btnDown.node.active = isLong
    this.bar.node.active = isLong
  }

  /** A page less a line, so that the eye finds its place. */
  #turn(way: number): void {
    const page = elementOf(this.view.node).clientHeight - 40
    this.view.scrollToOffset({ y: this.view.getScrollOffset().y + way * page }, 0.25)
  }
}
