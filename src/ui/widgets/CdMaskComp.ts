import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Label } from '../../engine/page/Label'
import { elementOf } from '../../engine/page/PageSkin'
import { ComponentBase } from '../panels/UIBase'

/** The number of steps in which the shade shrinks. Each is three degrees, and smaller ones can't be seen. */
const STEPS = 120

/** A shade over a cell that is cooling down. It shrinks like a clock's dial. */
export class CdMaskComp extends ComponentBase {
  static override readonly className: string = 'CdMaskComp'

  /** Whether the cell is round. */
  isCircle = this.node.settings.isCircle !== undefined
  readonly timeLabel = this.getChild(this.node, 'timeLabel', Label)
  /** When the cooldown ends, by the client's clock; 0 while there is none. */
  #end = 0
  /** The whole length of the cooldown in ms. */
  #total = 0
  #showsTime = false
  /** The step that was last drawn. */
  #drawn = -1

  override onLoad(): void {
    super.onLoad()
    this.mark('cd')
    this.mark('circle', this.isCircle)
  }
  override onEnable(): void {
    this.#draw()
  }

  /** Sets the look. This ends a running cooldown. */
  initData({ size, showsTime = false }: { size?: number; showsTime?: boolean }): void {
    if (size) this.node.setSize(size, size)
    this.#showsTime = showsTime
    this.reset()
  }

  /** Starts a cooldown, of which a part may have passed already. */
  runCd(leftMs: number, totalMs: number): void {
    this.#end = leftMs > 0 ? ServerTimeUtils.clientTime + leftMs : 0
    this.#total = Math.max(totalMs, leftMs)
    this.#draw()
  }
  /** Whether the cell is cooling down. */
  isCding(): boolean {
    return this.#left > 0
  }
  reset(): void {
    this.runCd(0, 0)
  }
  /** The remaining ms. They are calculated by the clock, because hidden cells and sleeping pages get no frames. */
  get #left(): number {
    return Math.max(0, this.#end - ServerTimeUtils.clientTime)
  }

  override update(): void {
    if (this.#end) this.#draw()
  }

  #draw(): void {
    const left = this.#left
    if (left === 0) this.#end = 0
    const step = left > 0 ? Math.ceil((left / this.#total) * STEPS) : 0
    if (step !== this.#drawn) elementOf(this.node).style.setProperty('--turn', `${step * (360 / STEPS)}deg`)
    this.#drawn = step
    if (this.timeLabel) this.timeLabel.text = this.#showsTime && left > 0 ? Math.ceil(left / 1000) : ''
  }
}
