import { elementOf } from '../../engine/page/PageSkin'
import { ComponentBase } from '../panels/UIBase'

/** Moves the child "Label" to and fro while it is wider than the node. */
export abstract class ScrollingName extends ComponentBase {
  /** Design units a second. */
  speed = Number(this.node.settings.speed ?? 50)

  override onLoad(): void {
    super.onLoad()
    const label = this.getChild(this.node, 'Label')
    if (!label) return
    const frame = elementOf(this.node)
    const text = elementOf(label)
    this.mark('marquee')
    // the browser tells when a text or the row has changed its width; nobody has to ask
    const watch = new ResizeObserver(() => {
      const over = Math.max(0, text.offsetWidth - frame.clientWidth)
      text.classList.toggle('run', over > 0)
      text.style.setProperty('--over', `${-over}px`)
      text.style.setProperty('--time', `${2 + over / Math.max(1, this.speed)}s`)
    })
    watch.observe(frame)
    watch.observe(text)
    this.own(() => watch.disconnect())
  }
}
