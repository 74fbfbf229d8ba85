import { DateUtils } from '../../core/DateUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { type CellOption, DragCell } from '../../ui/dragging/DragCell'
import type { Item } from '../things/stock'

/** What a cell of a bag may hold: nothing, a stack, or "lock" where there is no room yet. */
export type Content = Item | 'lock' | null | undefined

/** The hours of this format may be more than 24. */
const TIME_LEFT = 'HH:MM:SS'

/** A cell of a bag or of worn equipment. Items can be dragged, and those that expire show the time left. */
export default class BagCell extends DragCell {
  static override readonly className: string = 'BagCell'

  readonly txtTime = this.label('txtTime')
  #timer = 0

  fill(content: Content, option: Partial<CellOption>): void {
    this.setOption({ scale: 1, ...option })
    this.init(content)
    TimeManager.clearTimer(this.#timer)
    const end = content && content !== 'lock' ? Number(content.lastTime) || 0 : 0
    this.txtTime.node.active = end > 0
    if (!end) return
    const tick = () => {
      const left = Math.max(0, end - ServerTimeUtils.getSvrTime())
      this.txtTime.text = DateUtils.formatLeftTime(left, TIME_LEFT, { withZeros: false })
      if (!left) TimeManager.clearTimer(this.#timer)
    }
    this.#timer = TimeManager.doLoop(tick, 1)
    tick()
  }

  override onDestroy(): void {
    TimeManager.clearTimer(this.#timer)
  }
}
