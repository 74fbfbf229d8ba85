import { elementOf } from '../../engine/page/PageSkin'
import { ComponentBase } from '../panels/UIBase'

/** The least seconds from one end to the other. The text rests at both ends for a part of the time. */
const MIN_TIME = 2

/** Moves the text in its child "Label" back and forth if it is wider than the node. */
export abstract class ScrollingName extends ComponentBase {
  /** The speed in design units per second. */
  speed = Number(this.node.settings.speed ?? 50)

  override onLoad(): void {
    super.onLoad()
    const label = this.getChild(this.node, 'Label')
    if (!label) return
    const frame = elementOf(this.node)
    const text = elementOf(label)
    this.mark('marquee')
    // the browser reports when the width of the text or the row changes
    const observer = new ResizeObserver(() => {
      const excess = Math.max(0, text.offsetWidth - frame.clientWidth)
      text.classList.toggle('run', excess > 0)
      text.style.setProperty('--over', `${-excess}px`)
      const seconds = MIN_TIME + excess / Math.max(1, this.speed)
      text.style.setProperty('--time', `${seconds}s`)
    })
    observer.observe(frame)
    observer.observe(text)
    this.own(() => observer.disconnect())
  }
}
