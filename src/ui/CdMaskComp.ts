import { ServerTimeUtils } from '../core/ServerTimeUtils'
import { Label } from '../engine/page/Label'
import { elementOf } from '../engine/page/PageSkin'
import { ComponentBase } from './UIBase'

/** The shade over a cell that cools down; it turns away like the hand of a clock. */
export class CdMaskComp extends ComponentBase {
  static override readonly className: string = 'CdMaskComp'

  isCircle = this.node.settings.isCircle !== undefined
  readonly timeLabel = this.getChild(this.node, 'timeLabel', Label)
  #left = 0
  #total = 0
  #showsTime = false
  #drawn = -1
  /** Since when nobody has counted: the cell is out of sight. */
  #pausedAt = 0

  override onLoad(): void {
    super.onLoad()
    this.mark('cd')
    this.mark('circle', this.isCircle)
    this.#draw()
  }

  override onEnable(): void {
    this.#pass(ServerTimeUtils.clientRealTime - this.#pausedAt)
  }
  override onDisable(): void {
    this.#pausedAt = ServerTimeUtils.clientRealTime
  }

  /** Also ends what is running. */
  initData(
    width?: number,
    height?: number,
    _a?: boolean,
    _b?: boolean,
    showTime = false,
    _d?: boolean,
  ): void {
    if (width && height) this.node.setSize(width, height)
    this.#showsTime = showTime
    this.reset()
  }

  runCd(leftMs: number, totalMs: number): void {
    this.#left = Math.max(0, leftMs)
    this.#total = Math.max(totalMs, leftMs)
    this.#pausedAt = ServerTimeUtils.clientRealTime
    this.#draw()
  }
  isCding(): boolean {
    return this.#left > 0
  }
  reset(): void {
    this.runCd(0, 0)
  }

  override update(dt: number): void {
    this.#pass(dt * 1000)
  }
  #pass(ms: number): void {
    if (this.#left <= 0) return
    this.#left = Math.max(0, this.#left - ms)
    this.#draw()
  }

  /** In steps of three degrees, since no eye sees smaller ones. */
  #draw(): void {
    const step = this.#total > 0 ? Math.ceil((this.#left / this.#total) * 120) : 0
    if (step !== this.#drawn) elementOf(this.node).style.setProperty('--turn', `${step * 3}deg`)
    this.#drawn = step
    if (this.timeLabel)
      this.timeLabel.text = this.#showsTime && this.#left > 0 ? Math.ceil(this.#left / 1000) : ''
  }
}
