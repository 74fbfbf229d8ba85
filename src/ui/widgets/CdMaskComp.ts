import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Label } from '../../engine/page/Label'
import { elementOf } from '../../engine/page/PageSkin'
import { ComponentBase } from '../panels/UIBase'

/** The shade over a cell that cools down; it turns away like the hand of a clock. */
export class CdMaskComp extends ComponentBase {
  static override readonly className: string = 'CdMaskComp'

  isCircle = this.node.settings.isCircle !== undefined
  readonly timeLabel = this.getChild(this.node, 'timeLabel', Label)
  /** The client's time at which it is over; 0 when nothing runs. */
  #end = 0
  #total = 0
  #showsTime = false
  #drawn = -1

  override onLoad(): void {
    super.onLoad()
    this.mark('cd')
    this.mark('circle', this.isCircle)
  }
  override onEnable(): void {
    this.#draw()
  }

  /** Also ends what is running. */
  initData({ size, showsTime = false }: { size?: number; showsTime?: boolean }): void {
    if (size) this.node.setSize(size, size)
    this.#showsTime = showsTime
    this.reset()
  }

  runCd(leftMs: number, totalMs: number): void {
    this.#end = leftMs > 0 ? ServerTimeUtils.clientTime + leftMs : 0
    this.#total = Math.max(totalMs, leftMs)
    this.#draw()
  }
  isCding(): boolean {
    return this.#left > 0
  }
  reset(): void {
    this.runCd(0, 0)
  }
  /** By the clock, since neither a hidden cell nor a page that sleeps gets frames. */
  get #left(): number {
    return Math.max(0, this.#end - ServerTimeUtils.clientTime)
  }

  override update(): void {
    if (this.#end) this.#draw()
  }

  /** In steps of three degrees, since no eye sees smaller ones. */
  #draw(): void {
    const left = this.#left
    if (left === 0) this.#end = 0
    const step = left > 0 ? Math.ceil((left / this.#total) * 120) : 0
    if (step !== this.#drawn) elementOf(this.node).style.setProperty('--turn', `${step * 3}deg`)
    this.#drawn = step
    if (this.timeLabel) this.timeLabel.text = this.#showsTime && left > 0 ? Math.ceil(left / 1000) : ''
  }
}
