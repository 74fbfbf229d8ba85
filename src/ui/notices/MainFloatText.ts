import { ConfigAPI } from '../../core/ConfigAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { Node } from '../../engine/Node'
import { elementOf } from '../../engine/page/PageSkin'
import { buildPart } from '../../engine/page/prefabs'
import { RichLabel } from '../../engine/page/RichLabel'
import { widget } from '../../engine/page/View'
import { tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'

const MOST_SHOWN = 5
/** Of a rich haul the latest is told. */
const MOST_WAITING = 10
/** How far a new line rises, and how far the others make room for it. */
const RISE = 40
const LINE = 25
/** Seconds that a line rises, and after which it begins to fade. */
const STEP = 0.2
const STAY = 1.3
const FADE = 0.7

/** What the player gains and spends, line by line beside the fight. */
export class MainFloatText extends ComponentBase {
  static override readonly className: string = 'MainFloatText'
  static instance: MainFloatText | null = null

  readonly msgTemplate = this.child('msgTemplate')
  readonly itemNodes: Node[] = []
  readonly msgList: string[] = []
  /** No line is rising. */
  isCheck = true

  override onLoad(): void {
    MainFloatText.instance = this
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.MAIN_FLOAT_TEXT, text => {
      // the desktop has a log of its own, which one can look at again
      if (ConfigAPI.isMobile && !ConfigAPI.isInBackground) this.#tell(text)
    })
    events.addEvent(EventType.CLEAN_FLOAT_QUEUE, () => {
      this.msgList.length = 0
    })
  }
  override onDestroy(): void {
    if (MainFloatText.instance === this) MainFloatText.instance = null
  }

  #tell(text: string): void {
    this.msgList.push(text)
    if (this.msgList.length > MOST_WAITING) this.msgList.shift()
    if (this.isCheck) this.#next()
  }

  #next(): void {
    const text = this.msgList.shift()
    this.isCheck = text === undefined
    if (text === undefined) return
    for (const line of this.itemNodes) tween(line).by(STEP, { y: LINE }, 'sineOut').start()
    const line = this.node.addChild(buildPart(elementOf(this.msgTemplate)))
    widget(line, RichLabel).text = text
    line.active = true
    this.itemNodes.push(line)
    if (this.itemNodes.length > MOST_SHOWN) this.itemNodes.shift()?.destroy()
    tween(line)
      .by(STEP, { y: RISE }, 'sineOut')
      .call(() => this.#next())
      .start()
    tween(line)
      .delay(STAY)
      .to(FADE, { opacity: 0 })
      .call(() => this.#end(line))
      .start()
  }

  #end(line: Node): void {
    const at = this.itemNodes.indexOf(line)
    if (at >= 0) this.itemNodes.splice(at, 1)
    line.destroy()
  }
}
