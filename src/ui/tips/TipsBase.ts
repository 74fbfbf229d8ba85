import { MyLog } from '../../core/MyLog'
import { Node } from '../../engine/Node'
import { prefabs } from '../../engine/page/prefabs'
import { press } from '../../engine/press'
import { Tween } from '../../engine/tween'
import type { PANEL_ID } from '../panels/PANEL_ID'
import { prefabUrls } from '../panels/registry'
import { UIBase } from '../panels/UIBase'

/** Holds the view for one kind of tip. It is on the top layer while the tip is shown. */
export class TipsBase extends UIBase {
  static override readonly className: string = 'TipsBase'

  /** Makes a holder for the view with this panel id. */
  static create(panelId: string): TipsBase {
    return new Node(panelId).addComponent(TipsBase)
  }

  /** The node whose tip is shown. Null while it is hidden. */
  target: Node | null = null
  /** Called when the view was loaded late, and its size is known. */
  updatePos: ((host: TipsBase) => void) | null = null
  /** Called in each frame while the tip follows the mouse. */
  follow: (() => void) | null = null
  /** The view. Null until it is loaded. */
  view: UIBase | null = null
  /** The size of the tip on the screen. */
  width = 0
  height = 0
  #loading: Promise<void> | null = null

  async #load(): Promise<void> {
    const path = prefabUrls[this.node.name as PANEL_ID] ?? ''
    if (!prefabs.has(path)) {
      MyLog.log(`there is no view ${this.node.name} yet`)
      return
    }
    const node = (prefabs.get(path) ?? (await prefabs.load(path))).make()
    this.view = node.getComponent('UIBase') as UIBase | null
    this.node.addChild(node)
    if (!this.target) return
    this.setTipsData(this.dataSource)
    this.updatePos?.(this)
  }

  /** Shows data in the view, which is loaded first if necessary. */
  setTipsData(data: unknown): void {
    this.dataSource = data
    if (!this.view) {
      // after a failure, the next call tries again
      this.#loading ??= this.#load()
        .catch(MyLog.error)
        .finally(() => {
          this.#loading = null
        })
      return
    }
    this.view.dataSource = data
  }

  /** Shrinks the tip if it is too high for the screen, because it can't be scrolled. */
  fit(maxHeight: number): void {
    if (!this.view) return
    const { width, height } = this.view.node.measure()
    const scale = Math.min(1, maxHeight / Math.max(1, height))
    this.node.scale = scale
    this.width = width * scale
    this.height = height * scale
  }

  hide(): void {
    press.noteWindowChange(this.node)
    Tween.stopAllByTarget(this.node)
    this.target = null
    this.follow = null
    this.node.active = false
    this.node.detach()
  }

  /** Hides the tip when its target disappears, for example because its window closes. */
  override update(): void {
    if (this.target && !this.target.running) this.hide()
    else this.follow?.()
  }
}
