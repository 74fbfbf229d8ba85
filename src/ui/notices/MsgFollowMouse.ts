import { type Pooled, PoolManager, PoolType } from '../../core/PoolManager'
import { Tween, tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'
import UIManager from '../panels/UIManager'
import { TextScaleComp } from '../widgets/TextScaleComp'

/** The room that one notice takes. */
const LINE = 46
const MOST = 2
const TIME = 1.5
/** Above the place that it is about: the finger or pointer, or in the middle of the screen the fight. */
const ABOVE_POINTER = 44
const ABOVE_FIGHT = 210

interface Point {
  x: number
  y: number
}

/** A short notice, mostly why something can't be done. New ones push the earlier ones up. */
export default class MsgFollowMouseComp extends ComponentBase implements Pooled {
  static override readonly className: string = 'MsgFollowMouseComp'
  /** Those in sight, the newest first. */
  static #shown: MsgFollowMouseComp[] = []

  readonly txtMsg = this.part('txtMsg', TextScaleComp)
  #y = 0

  /** Without a place it stands above the middle of the screen. */
  showMsg(text: string, position: Point = { x: 0, y: 0 }): void {
    const layer = UIManager.instance?.TopUILayer
    if (!layer) {
      this.#leave()
      return
    }
    const isMiddle = position.x === 0 && position.y === 0
    const { x, y } = { x: position.x, y: position.y + (isMiddle ? ABOVE_FIGHT : ABOVE_POINTER) }
    // a button pressed again and again says the same once, not many times
    for (const same of MsgFollowMouseComp.#shown.filter(other => other.txtMsg.string === text)) same.#leave()
    MsgFollowMouseComp.#shown.unshift(this)
    for (const old of MsgFollowMouseComp.#shown.slice(MOST)) old.#leave()
    this.txtMsg.string = text
    layer.addChild(this.node)
    this.node.opacity = 255
    this.node.setPosition(x, y)
    this.node.scale = 1.2
    this.#y = y
    tween(this.node).to(0.12, { scale: 1 }, 'quadOut').start()
    tween(this.node)
      .delay(TIME)
      .to(0.25, { opacity: 0 })
      .call(() => this.#leave())
      .start()
    MsgFollowMouseComp.#makeRoom()
  }

  /** Each notice stands at least a line above the next newer one. */
  static #makeRoom(): void {
    let least = Number.NEGATIVE_INFINITY
    for (const notice of MsgFollowMouseComp.#shown) {
      if (notice.#y < least) {
        notice.#y = least
        tween(notice.node).to(0.12, { y: least }, 'quadOut').start()
      }
      least = notice.#y + LINE
    }
  }

  #leave(): void {
    PoolManager.recycle(this.node, PoolType.MsgFollowMouse)
  }
  unuse(): void {
    Tween.stopAllByTarget(this.node)
    MsgFollowMouseComp.#shown = MsgFollowMouseComp.#shown.filter(other => other !== this)
    this.txtMsg.string = ''
  }
  override onDestroy(): void {
    this.unuse()
  }
}
