import { elementOf } from '../../engine/page/PageSkin'
import { ScrollView } from '../../engine/page/ScrollView'
import { widget } from '../../engine/page/View'
import { Tween, tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'

/**
 * A scroll bar that is also visible on phones. `data-scroll-view` is the path of the scrolling part, from the parent
 * node. `data-direction="x"` is for horizontal lists; `data-auto-hide` shows the bar only during scrolling.
 */
export class ScrollBarComp extends ComponentBase {
  static override readonly className: string = 'ScrollBarComp'

  readonly direction = this.node.settings.direction === 'x' ? 'x' : 'y'
  readonly autoHide = this.node.settings.autoHide !== undefined

  override start(): void {
    const scrollingPart = this.node.parent?.find(this.node.settings.scrollView ?? '')
    if (!scrollingPart) return
    const view = widget(scrollingPart, ScrollView)
    this.mark('scroll-bar')
    this.own(view.node.on('scrolling', () => this.#update(view)))
    this.#update(view)
  }

  #update(view: ScrollView): void {
    const scrolled = view.getScrollOffset()[this.direction]
    const maxScroll = view.getMaxScrollOffset()[this.direction]
    const size = view.node.measure()[this.direction === 'x' ? 'width' : 'height']
    const { style } = elementOf(this.node)
    style.setProperty('--size', String(maxScroll > 0 ? size / (size + maxScroll) : 1))
    style.setProperty('--at', String(maxScroll > 0 ? scrolled / maxScroll : 0))
    if (!this.autoHide) return
    Tween.stopAllByTarget(this.node)
    this.node.opacity = 255
    tween(this.node).delay(0.8).to(0.3, { opacity: 0 }).start()
  }
}
