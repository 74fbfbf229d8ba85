import { type Pooled, PoolManager, PoolType } from '../../core/PoolManager'
import { elementOf } from '../../engine/page/PageSkin'
import { Tween, tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'
import UIManager from '../panels/UIManager'
import { TextScaleComp } from '../widgets/TextScaleComp'

/** The height of one notice. */
const LINE_HEIGHT = 46
/** The most notices at the same time. */
const MAX_SHOWN = 2
/** Seconds for which a notice stays. */
const TIME = 1.5
/** The distance above the place that a notice is about: the pointer, or the fight in the middle of the screen. */
const ABOVE_POINTER = 44
const ABOVE_FIGHT = 210

interface Point {
  x: number
  y: number
}

/** A short notice, mostly about why something isn't possible. New notices push the earlier ones up. */
export default class MsgFollowMouseComp extends ComponentBase implements Pooled {
  static override readonly className: string = 'MsgFollowMouseComp'
  /** The visible notices, the newest first. */
  static #shown: MsgFollowMouseComp[] = []

  readonly txtMsg = this.part('txtMsg', TextScaleComp)
  /** The height at which the notice is, or to which it is moving. */
  #y = 0

  /** Shows a text above a position; by default, above the middle of the screen. */
  showMsg(text: string, position: Point = { x: 0, y: 0 }): void {
    const layer = UIManager.instance?.TopUILayer
    if (!layer) {
      this.#recycle()
      return
    }
    const isMiddle = position.x === 0 && position.y === 0
    const { x } = position
    const y = position.y + (isMiddle ? ABOVE_FIGHT : ABOVE_POINTER)
    // replaces a notice with the same text, for example when a button is pressed repeatedly
    for (const duplicate of MsgFollowMouseComp.#shown.filter(other => other.txtMsg.string === text))
      duplicate.#recycle()
    MsgFollowMouseComp.#shown.unshift(this)
    for (const old of MsgFollowMouseComp.#shown.slice(MAX_SHOWN)) old.#recycle()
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
      .call(() => this.#recycle())
      .start()
    MsgFollowMouseComp.makeRoom()
  }

  /**
   * Moves notices up, so that each is at least one line above the next newer one, and none lies on the title of the front
   * window.
   */
  static makeRoom(): void {
    if (!MsgFollowMouseComp.#shown.length) return
    const title = titleInFront()
    let minY = Number.NEGATIVE_INFINITY
    for (const notice of MsgFollowMouseComp.#shown) {
      const y = Math.max(notice.#y, minY)
      if (title && y > title.from - LINE_HEIGHT / 2 && y < title.to + LINE_HEIGHT / 2)
        minY = title.to + LINE_HEIGHT / 2
      if (notice.#y < minY) {
        notice.#y = minY
        tween(notice.node).to(0.12, { y: minY }, 'quadOut').start()
      }
      minY = notice.#y + LINE_HEIGHT
    }
  }

  #recycle(): void {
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

/** The heights between which the title of the front window is, if there is room for a notice above it. */
function titleInFront(): { from: number; to: number } | undefined {
  const ui = UIManager.instance
  const node = ui?.getPanelByName(ui.front ?? '')?.node
  const panel = node && elementOf(node)
  const title = panel?.querySelector<HTMLElement>(':scope > .title')
  if (!ui || !node || !panel || !title) return undefined
  // from the layout, since an opening window is still growing on the screen
  const heightAt = (offset: number) => node.y + (panel.offsetHeight / 2 - offset) * node.scale
  const to = heightAt(title.offsetTop)
  const hasRoom = to + LINE_HEIGHT <= ui.half.height
  return hasRoom ? { from: heightAt(title.offsetTop + title.offsetHeight), to } : undefined
}
