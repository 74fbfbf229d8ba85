import { EventProxy } from '../core/EventProxy'
import { EventType } from '../core/EventType'
import { HtmlUtils } from '../core/HtmlUtils'
import { guard } from '../engine/faults'
import type { Node } from '../engine/Node'
import { onTouch } from '../engine/touch'
import { TextScaleComp } from '../ui/TextScaleComp'
import { ComponentBase } from '../ui/UIBase'

type Call = (() => void) | null | undefined

/** The question of the scenes before the main one, where no panel can be opened yet. */
export class GameBeforPop extends ComponentBase {
  static override readonly className: string = 'GameBeforPop'

  readonly txtInfo = this.part('box/txtInfo', TextScaleComp)
  readonly btnSure = this.button('box/btnSure')
  readonly btnCancel = this.button('box/btnCancel')
  sureCb: Call = null
  cancelCb: Call = null
  /** Tells one question from the next, which the answer to the first may bring up at once. */
  #asked = 0

  constructor(node: Node) {
    super(node)
    // it hears of troubles while it is hidden
    EventProxy.create(node).addEvent(EventType.MAIN_BEFOR_ERR, this.showPop, this)
    this.own(onTouch(this.btnSure.node, 'touch-start', () => this.#answer(this.sureCb)))
    this.own(onTouch(this.btnCancel.node, 'touch-start', () => this.#answer(this.cancelCb)))
  }

  showPop(
    text: string,
    sure?: Call,
    sureLabel = '确 定',
    buttons = 1,
    cancel?: Call,
    cancelLabel = '取 消',
  ): void {
    this.#asked++
    this.txtInfo.string = HtmlUtils.setHtmlTextColor(text)
    this.btnSure.text = sureLabel
    this.btnCancel.text = cancelLabel
    this.btnCancel.node.active = buttons !== 1
    this.sureCb = sure
    this.cancelCb = cancel
    this.node.active = true
  }

  #answer(call: Call): void {
    const question = this.#asked
    if (call) guard(call)
    if (question === this.#asked) this.closePop()
  }

  closePop(): void {
    this.node.active = false
    this.sureCb = null
    this.cancelCb = null
  }
}
