import type { Node } from '../../engine/Node'
import { elementOf } from '../../engine/page/PageSkin'
import { buildPart } from '../../engine/page/prefabs'
import { RichLabel } from '../../engine/page/RichLabel'
import { widget } from '../../engine/page/View'
import { tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'

/** The distance by which a new line rises. */
const RISE = 40
/** The distance by which the earlier lines move up. */
const LINE = 25
/** Seconds in which a line rises. */
const RISE_TIME = 0.2
/** Seconds after which a line begins to fade. */
const STAY = 1.3

/** Shows lines of rich text that rise one after another and fade. */
export abstract class RisingLines extends ComponentBase {
  /** The line of which all others are copies. */
  protected abstract readonly template: Node
  protected readonly mostShown: number = 5
  /** Seconds in which a line fades. */
  protected readonly fade: number = 0.7

  /** The visible lines, the oldest first. */
  readonly itemNodes: Node[] = []
  /** The texts that wait. */
  readonly msgList: string[] = []
  /** Whether no line is rising, so that the next one may start. */
  isCheck = true

  addLine(text: string): void {
    this.msgList.push(text)
    if (this.isCheck) this.#next()
  }

  #next(): void {
    const text = this.msgList.shift()
    this.isCheck = text === undefined
    if (text === undefined) return
    for (const line of this.itemNodes) tween(line).by(RISE_TIME, { y: LINE }, 'sineOut').start()
    const line = this.node.addChild(buildPart(elementOf(this.template)))
    widget(line, RichLabel).text = text
    line.active = true
    this.itemNodes.push(line)
    if (this.itemNodes.length > this.mostShown) this.itemNodes.shift()?.destroy()
    tween(line)
      .by(RISE_TIME, { y: RISE }, 'sineOut')
      .call(() => this.#next())
      .start()
    tween(line)
      .delay(STAY)
      .to(this.fade, { opacity: 0 })
      .call(() => this.#end(line))
      .start()
  }

  #end(line: Node): void {
    const index = this.itemNodes.indexOf(line)
    if (index >= 0) this.itemNodes.splice(index, 1)
    line.destroy()
  }
}
