import { ConfigAPI } from '../../core/ConfigAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { PoolManager, PoolType } from '../../core/PoolManager'
import { TimeManager } from '../../core/TimeManager'
import type { Node } from '../../engine/Node'
import { Tween, tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'
import RichText2 from '../widgets/RichText2'
import { TextScaleComp } from '../widgets/TextScaleComp'

/** The most broadcasts that wait. */
const MOST_ROLLING = 50
/** The most announcements that wait. */
const MOST_SAID = 5
/** Seconds between the first text and its display, in which further texts may arrive. */
const DELAY = 3
/** Seconds for which an announcement stays. */
const SAID_TIME = 1.5
/** The speed of rolling texts in pixels per second. */
const SPEED = 90

/** A text that is rolling across the bar. */
interface Rolling {
  readonly node: Node
  /** Whether its end has passed the middle of the bar, so that the next text may follow. */
  hasPassed: boolean
}

/** The top of the screen: a bar with rolling broadcasts, and below it a line for announcements. */
export class MsgTopComp extends ComponentBase {
  static override readonly className: string = 'MsgTopComp'
  static instace: MsgTopComp | null = null

  /** The bar for broadcasts. */
  readonly topNode = this.child('topNode')
  /** The line for announcements. */
  readonly saidNode = this.child('saidNode')
  readonly txtSaid = this.part('saidNode/txtSaid', RichText2)
  /** The broadcasts that wait. */
  readonly rollingNotices: string[] = []
  /** The announcements that wait. */
  readonly saidNotices: string[] = []
  #rolling: Rolling[] = []
  #rollTimer = 0
  #saidTimer = 0

  override onLoad(): void {
    MsgTopComp.instace = this
    this.mark('phone', ConfigAPI.isMobile)
    this.topNode.active = false
    this.saidNode.active = false
  }

  override onDestroy(): void {
    if (MsgTopComp.instace === this) MsgTopComp.instace = null
    TimeManager.clearTimer(this.#rollTimer)
    TimeManager.clearTimer(this.#saidTimer)
    Tween.stopAllByTag(this.uid)
    for (const { node } of this.#rolling) PoolManager.recycle(node, PoolType.RichTextComp)
  }

  // --- broadcasts ---

  /** Adds a text that rolls across the bar when its turn comes. */
  showBroadCast(text: string): void {
    if (ConfigAPI.isInBackground) return
    addLimited(this.rollingNotices, text, MOST_ROLLING)
    this.#rollTimer ||= TimeManager.doOnce(() => {
      this.#rollTimer = 0
      this.#roll()
    }, DELAY)
  }

  /** Lets the next broadcast roll in, once there is room. Without any, the bar disappears. */
  #roll(): void {
    const last = this.#rolling.at(-1)
    if (last && !last.hasPassed) return
    const text = this.rollingNotices.shift()
    const node = text === undefined ? null : PoolManager.create(PoolType.RichTextComp)
    this.topNode.active = node !== null || last !== undefined
    if (text === undefined || !node) return
    this.topNode.addChild(node)
    const label = node.getComponent(TextScaleComp)
    if (label) label.string = text
    const half = this.topNode.measure().width / 2
    const width = node.measure().width * node.scaleX
    const rolling = { node, hasPassed: false }
    this.#rolling.push(rolling)
    node.setPosition(half, 0)
    tween(node)
      .tag(this.uid)
      .to((half + width) / SPEED, { x: -width })
      .call(() => {
        rolling.hasPassed = true
        this.#roll()
      })
      .to(half / SPEED, { x: -(half + width) })
      .call(() => {
        this.#rolling = this.#rolling.filter(other => other !== rolling)
        PoolManager.recycle(node, PoolType.RichTextComp)
        this.#roll()
      })
      .start()
  }

  // --- announcements ---

  /** Adds a text that is shown below the bar when its turn comes. */
  showSaid(text: string): void {
    if (ConfigAPI.isInBackground) return
    addLimited(this.saidNotices, text, MOST_SAID)
    this.#saidTimer ||= TimeManager.doOnce(() => {
      this.#saidTimer = 0
      // a visible announcement continues with the next one by itself
      if (!this.saidNode.active) this.#say()
    }, DELAY)
  }

  /** Shows the next announcement. Without any, the line disappears. */
  #say(): void {
    const text = this.saidNotices.shift()
    this.saidNode.active = text !== undefined
    if (text === undefined) return
    this.txtSaid.string = HtmlUtils.dealText(text)
    this.saidNode.scale = 1.12
    tween(this.saidNode)
      .tag(this.uid)
      .to(0.15, { scale: 1 }, 'backOut')
      .delay(SAID_TIME - 0.15)
      .call(() => this.#say())
      .start()
  }
}

/** Adds a text. If there are too many, the oldest is dropped. */
function addLimited(texts: string[], text: string, max: number): void {
  texts.push(text)
  if (texts.length > max) texts.shift()
}
