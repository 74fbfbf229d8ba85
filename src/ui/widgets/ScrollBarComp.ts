import type { Node } from '../../engine/Node'
import { elementOf } from '../../engine/page/PageSkin'
import { ScrollView } from '../../engine/page/ScrollView'
import { widget } from '../../engine/page/View'
import { Tween, tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'

/**
 * A scroll bar that is seen on phones too. `data-scroll-view` names the part it follows, from the parent on;
 * `data-direction="x"` for strips; `data-auto-hide` shows it only while something moves.
 */
export class ScrollBarComp extends ComponentBase {
  static override readonly className: string = 'ScrollBarComp'

  scrollView: ScrollView | null = this.#find()
  readonly direction = this.node.settings.direction === 'x' ? 'x' : 'y'
  readonly autoHide = this.node.settings.autoHide !== undefined

  #find(): ScrollView | null {
    const node: Node | null | undefined = this.node.parent?.find(this.node.settings.scrollView ?? '')
    return node ? widget(node, ScrollView) : null
  }

  override start(): void {
    this.scrollView ??= this.#find()
    const view = this.scrollView
    if (!view) return
    this.mark('scroll-bar')
    this.own(view.node.on('scrolling', () => this.#follow(view)))
    this.#follow(view)
  }

  #follow(view: ScrollView): void {
    const at = view.getScrollOffset()[this.direction]
    const beyond = view.getMaxScrollOffset()[this.direction]
    const size = view.node.measure()[this.direction === 'x' ? 'width' : 'height']
    const { style } = elementOf(this.node)
    style.setProperty('--size', String(beyond > 0 ? size / (size + beyond) : 1))
    style.setProperty('--at', String(beyond > 0 ? at / beyond : 0))
    if (!this.autoHide) return
    Tween.stopAllByTarget(this.node)
    this.node.opacity = 255
    tween(this.node).delay(0.8).to(0.3, { opacity: 0 }).start()
  }
}
