import { HtmlUtils } from '../../core/HtmlUtils'
import { elementOf } from '../../engine/page/PageSkin'
import { UIPanel } from '../panels/UIPanel'
import { ScrollBarComp } from '../widgets/ScrollBarComp'

/** The height of a line of text. */
const LINE_HEIGHT = 40
/** Seconds in which the text moves by a page. */
const SCROLL_TIME = 0.25

/** Shows the rules of a feature, which its "?" button opens. */
export default class RulePop extends UIPanel {
  readonly txtTitle = this.label('txtTitle')
  readonly txtContent = this.rich('view/txtContent')
  readonly view = this.scroll('view')
  readonly bar = this.part('bar', ScrollBarComp)
  readonly btnUp = this.button('btnUp', () => this.#scrollPage(-1))
  readonly btnDown = this.button('btnDown', () => this.#scrollPage(1))

  override refresh({ msg = '', title = '提示' }: { msg?: string; title?: string } = {}): void {
    this.txtTitle.text = title
    this.txtContent.text = HtmlUtils.setHtmlTextColor(HtmlUtils.dealText(msg))
    this.view.scrollToTop()
    const isLong = this.view.getMaxScrollOffset().y > 0
    this.btnUp.node.active = isLong
    this.btnDown.node.active = isLong
    this.bar.node.active = isLong
  }

  /** Scrolls by almost a page. One line stays visible, to help the reader's eye. */
  #scrollPage(direction: number): void {
    const page = elementOf(this.view.node).clientHeight - LINE_HEIGHT
    this.view.scrollToOffset({ y: this.view.getScrollOffset().y + direction * page }, SCROLL_TIME)
  }
}
