import { ShortcutBtnType } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { RemoteLoadManager } from '../../core/loading/RemoteLoadManager'
import type { Node } from '../../engine/Node'
import { prefabs } from '../../engine/page/prefabs'
import { Tween, tween } from '../../engine/tween'
import { UIPanel } from '../../ui/panels/UIPanel'
import { MainUIRock } from './MainUIRock'
import ShortcutBubble, { type Shortcut } from './ShortcutBubble'

/** The distance between two bubbles of the row. */
const STEP = 56
/** The start of a red packet's flight, outside of the screen. */
const FAR = { x: 763.921, y: -286.708 }

/** What the main screen needs of the message log. */
interface MessageLog {
  addMessageLog(text: string): void
}

/** The main screen of the desktop. Its parts are in its prefab, and never call each other. */
export default class MainUI extends UIPanel {
  static instance: MainUI | null = null

  readonly ground = this.part('MainUIRock', MainUIRock)
  /** The row of bubbles. Its first child is hidden and keeps the space. */
  readonly noticeNode = this.child('noticeNode')
  /** The red packet that flies to the row. */
  readonly piaoqiuActNode = this.child('piaoqiuActNode')
  /** The bubbles, at most one of each type. */
  readonly shortcutNodeMap = new Map<ShortcutBtnType, Node>()

  override onLoad(): void {
    super.onLoad()
    MainUI.instance = this
    this.piaoqiuActNode.active = false
    EventProxy.create(this.node).addEvent(EventType.SHORTCUT_UPDATE, this.handleTipsShortcutBtn, this)
  }
  override start(): void {
    super.start()
    EventUtils.instance.emit(EventType.CLIENT_INIT_OVER)
    RemoteLoadManager.getInstance().setGCTime()
  }
  override onDestroy(): void {
    if (MainUI.instance === this) MainUI.instance = null
  }

  /** The message log, if it is on the screen. */
  get rightBottom(): MessageLog | null {
    const log = this.node.find('MainRightBottomUI')?.getComponent('MainRightBottom')
    return (log as MessageLog | null | undefined) ?? null
  }
  addMessageLog(text: string): void {
    this.rightBottom?.addMessageLog(text)
  }

  // ---- bubbles ----

  /** Adds or updates a bubble (1), or removes it (0). */
  handleTipsShortcutBtn(change: 0 | 1, shortcut: Shortcut): void {
    const { type } = shortcut
    const isRedPacket = type === ShortcutBtnType.HBRecycle
    if (change === 0) {
      this.shortcutNodeMap.get(type)?.destroy()
      this.shortcutNodeMap.delete(type)
      // the red packet may still be flying
      if (isRedPacket) this.#endFlight()
    } else if (!isRedPacket) this.addShortcutBtn(shortcut)
    else if (!this.shortcutNodeMap.has(type) && !this.piaoqiuActNode.active) this.piaoqiuAct(shortcut)
  }

  addShortcutBtn(shortcut: Shortcut): void {
    const { type } = shortcut
    const known = this.shortcutNodeMap.get(type)?.getComponent(ShortcutBubble)
    if (known) {
      known.show(shortcut)
      return
    }
    const bubble = prefabs.get('mainui/ShortcutBubble')?.make().getComponent(ShortcutBubble)
    if (!bubble) return
    bubble.show(shortcut)
    this.noticeNode.addChild(bubble.node)
    this.shortcutNodeMap.set(type, bubble.node)
    this.addClickEvent(bubble.node, () => {
      const { cb, stays } = bubble.shortcut ?? shortcut
      // removed first, because the callback may add the bubble again
      if (!stays) this.handleTipsShortcutBtn(0, shortcut)
      cb?.()
    })
    bubble.wiggle(this.uid)
  }

  /** Lets a red packet fly to the end of the row, where it becomes a bubble. */
  piaoqiuAct(shortcut: Shortcut): void {
    const flyer = this.piaoqiuActNode
    const from = this.noticeNode.toScreen()
    const row = this.node.fromScreen(from.x, from.y)
    flyer.active = true
    flyer.setPosition(FAR.x, FAR.y)
    tween(flyer)
      .tag(this.uid)
      .to(0.5, { x: row.x + STEP * this.noticeNode.children.length, y: row.y })
      .call(() => {
        this.#endFlight()
        this.addShortcutBtn(shortcut)
      })
      .start()
  }
  #endFlight(): void {
    Tween.stopAllByTarget(this.piaoqiuActNode)
    this.piaoqiuActNode.active = false
  }
}
