import { RichLabel } from '../../engine/page/RichLabel'
import { Tween, tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'
import UIManager from '../panels/UIManager'

const USUAL_TIME = 2000
/** How long a notice stays at least when others wait, in seconds. */
const LEAST = 0.8
const MOST_WAITING = 5

export interface NoticeOptions {
  /** How long it stays, in ms. */
  time?: number | undefined
  shine?: boolean
}
interface Notice extends NoticeOptions {
  text: string
  time: number
}

/** Good news at the bottom of the screen, one after the other, when no window is in the way. */
export class MsgBottomCenterComp extends ComponentBase {
  static override readonly className: string = 'MsgBottomCenterComp'
  static instance: MsgBottomCenterComp | null = null

  readonly txtMsg = this.part('txtMsg', RichLabel)
  readonly #waiting: Notice[] = []
  /** How long the one in sight has been there and may stay, in seconds; no end when there is none. */
  #passed = 0
  #time = Number.POSITIVE_INFINITY
  #shown: Notice | undefined

  override onLoad(): void {
    MsgBottomCenterComp.instance = this
    this.txtMsg.node.active = false
  }
  override onDestroy(): void {
    if (MsgBottomCenterComp.instance === this) MsgBottomCenterComp.instance = null
  }

  showMsg(text: string, { time = USUAL_TIME, shine = false }: NoticeOptions): void {
    this.#waiting.push({ text, time, shine })
    if (this.#waiting.length > MOST_WAITING) this.#waiting.shift()
    if (!this.#shown && !UIManager.instance?.isBusy) this.#next()
  }

  override update(dt: number): void {
    if (UIManager.instance?.isBusy) {
      if (this.#shown) this.#putOff(this.#shown)
      return
    }
    if (!this.#shown && this.#waiting.length) this.#next()
    this.#passed += dt
    if (this.#passed >= (this.#waiting.length ? Math.min(LEAST, this.#time) : this.#time)) this.#next()
  }

  /** A window has opened over it: it comes again. */
  #putOff(notice: Notice): void {
    this.#waiting.unshift(notice)
    this.#shown = undefined
    this.#time = Number.POSITIVE_INFINITY
    Tween.stopAllByTarget(this.txtMsg.node)
    this.txtMsg.node.active = false
  }

  #next(): void {
    const notice = this.#waiting.shift()
    this.#shown = notice
    const { node } = this.txtMsg
    Tween.stopAllByTarget(node)
    this.#passed = 0
    if (!notice) {
      this.#time = Number.POSITIVE_INFINITY
      tween(node)
        .to(0.25, { opacity: 0 })
        .call(() => {
          node.active = false
        })
        .start()
      return
    }
    this.#time = notice.time / 1000
    this.txtMsg.text = notice.text
    this.txtMsg.mark('shine', notice.shine)
    node.active = true
    node.opacity = 0
    node.setPosition(0, -16)
    tween(node).to(0.18, { opacity: 255, y: 0 }, 'quadOut').start()
  }
}
