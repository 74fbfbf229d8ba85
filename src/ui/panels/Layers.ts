import { UILayer } from '../../config/enums'
import type { Node } from '../../engine/Node'
import type { UIPanel } from './UIPanel'

const names: Record<UILayer, string> = {
  [UILayer.BOTTOM]: 'BottomLayer',
  [UILayer.UI]: 'MiddleLayer',
  [UILayer.POP]: 'PopLayer',
  [UILayer.TOP]: 'TopLayer',
}

export const panelOf = (node: Node): UIPanel | null => node.getComponent('UIPanel') as UIPanel | null

/** The four layers of panels from back to front, and the masks that block touches behind a panel. */
export class Layers {
  readonly #layers: Record<UILayer, Node>
  /** The mask behind a window. */
  readonly lockUINode: Node
  /** The mask behind a pop-up. */
  readonly lockNode: Node
  /** A layer in front of the four others, for the arrows of the guide. */
  readonly guide: Node

  constructor(ui: Node) {
    const part = (path: string) => {
      const node = ui.find(path)
      if (!node) throw new Error(`${ui.path} has no ${path}`)
      return node
    }
    this.#layers = {
      [UILayer.BOTTOM]: part(names[UILayer.BOTTOM]),
      [UILayer.UI]: part(names[UILayer.UI]),
      [UILayer.POP]: part(names[UILayer.POP]),
      [UILayer.TOP]: part(names[UILayer.TOP]),
    }
    this.guide = part('GuideLayer')
    this.lockUINode = part('MiddleLayer/lockUINode')
    this.lockNode = part('PopLayer/lockNode')
    this.lockUINode.active = false
    this.lockNode.active = false
  }

  get(layer: UILayer): Node {
    return this.#layers[layer]
  }

  /** The visible panels of a layer, the front one first. */
  panels(layer: UILayer): UIPanel[] {
    const visible = this.get(layer).children.filter(n => n.active)
    return visible.reverse().flatMap(n => panelOf(n) ?? [])
  }

  /** The mask that a panel needs behind it. Panels of the bottom and the top layer have none. */
  #maskOf(panel: UIPanel): Node | null {
    if (panel.layerIndex === UILayer.POP) return this.lockNode
    return panel.layerIndex === UILayer.UI && !panel.nolock ? this.lockUINode : null
  }

  /** Puts the layer's mask directly behind a panel, which must be the front one. */
  lock(panel: UIPanel): void {
    const mask = this.#maskOf(panel)
    if (!mask) return
    mask.active = true
    mask.toFront()
    panel.node.toFront()
  }

  /** Adjusts the mask after a panel has closed. It stays while another panel of the layer needs it. */
  unlock(panel: UIPanel, open: ReadonlyMap<string, UIPanel>): void {
    const mask = this.#maskOf(panel)
    if (!mask) return
    const others = this.panels(panel.layerIndex).filter(p => p !== panel && open.get(p.panelId) === p)
    const panelsWithMask = others.filter(p => this.#maskOf(p) === mask)
    const front = panelsWithMask[0]
    if (!front) mask.active = false
    else if (mask === this.lockUINode) {
      // the closed window may have been the only one in front of the mask, which would then cover all others
      const isBehindWindow = panelsWithMask.some(p => p.node.siblingIndex > mask.siblingIndex)
      if (!isBehindWindow) mask.siblingIndex = 0
    } else {
      // the mask of the pop-ups moves directly behind the front one
      mask.toFront()
      mask.siblingIndex = front.node.siblingIndex
    }
  }
}
