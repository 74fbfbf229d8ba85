import type { Node } from '../../engine/Node'
import { elementOf } from '../../engine/page/PageSkin'
import { buildPart } from '../../engine/page/prefabs'
import { RichLabel } from '../../engine/page/RichLabel'
import { widget } from '../../engine/page/View'
import { tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'

/** How far a new line rises, and how far the others make room for it. */
const RISE = 40
const LINE = 25
/** Seconds that a line rises, and after which it begins to fade. */
const STEP = 0.2
const STAY = 1.3

/** Lines of rich text that rise one after the other, and fade. */
export abstract class RisingLines extends ComponentBase {
  /** The line that the others are copies of. */
  protected abstract readonly template: Node
  protected readonly mostShown: number = 5
  /** Seconds. */
  protected readonly fade: number = 0.7

  /** Those that are shown, the oldest first. */
  readonly itemNodes: Node[] = []
  readonly msgList: string[] = []
  /** No line is rising. */
  isCheck = true

  tell(text: string): void {
    this.msgList.push(text)
    if (this.isCheck) this.#next()
  }

  #next(): void {
    const text = this.msgList.shift()
    this.isCheck = text === undefined
    if (text === undefined) return
    for (const line of this.itemNodes) tween(line).by(STEP, { y: LINE }, 'sineOut').start()
    const line = this.node.addChild(buildPart(elementOf(this.template)))
    widget(line, RichLabel).text = text
    line.active = true
    this.itemNodes.push(line)
    if (this.itemNodes.length > this.mostShown) this.itemNodes.shift()?.destroy()
    tween(line)
      .by(STEP, { y: RISE }, 'sineOut')
      .call(() => this.#next())
      .start()
    tween(line)
      .delay(STAY)
      .to(this.fade, { opacity: 0 })
      .call(() => this.#end(line))
      .start()
  }

  #end(line: Node): void {
    const at = this.itemNodes.indexOf(line)
    if (at >= 0) this.itemNodes.splice(at, 1)
    line.destroy()
  }
}
