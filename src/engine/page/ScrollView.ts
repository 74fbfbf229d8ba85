import { Tween, tween } from '../tween'
import { Widget } from './Widget'

/** An element's scroll position, as numbers that a tween can change. */
function scrollOf(el: HTMLElement): { x: number; y: number } {
  return {
    get x() {
      return el.scrollLeft
    },
    set x(v) {
      el.scrollLeft = v
    },
    get y() {
      return el.scrollTop
    },
    set y(v) {
      el.scrollTop = v
    },
  }
}

/** An element that scrolls its contents. Its node emits "scrolling" while it moves. */
export class ScrollView extends Widget {
  readonly #position = scrollOf(this.el)

  override onEnable(): void {
    // the class "still" turns scrolling off
    this.mark('still', false)
  }
  override onDisable(): void {
    // a list that is only hidden can still be scrolled when it appears again
    if (!this.enabled) this.mark('still')
  }

  getScrollOffset(): { x: number; y: number } {
    return { x: this.el.scrollLeft, y: this.el.scrollTop }
  }
  getMaxScrollOffset(): { x: number; y: number } {
    const { el } = this
    return { x: el.scrollWidth - el.clientWidth, y: el.scrollHeight - el.clientHeight }
  }

  scrollToOffset(offset: { x?: number; y?: number }, seconds = 0): void {
    const { x = this.el.scrollLeft, y = this.el.scrollTop } = offset
    this.stopScroll()
    if (seconds > 0) tween(this.#position).to(seconds, { x, y }, 'quadOut').start()
    else Object.assign(this.#position, { x, y })
  }
  stopScroll(): void {
    Tween.stopAllByTarget(this.#position)
  }
  scrollToTop(seconds = 0): void {
    this.scrollToOffset({ y: 0 }, seconds)
  }

  override onDestroy(): void {
    this.stopScroll()
  }
}
