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

/** The four layers from back to front, and the masks that keep touches from what lies behind a panel. */
export class Layers {
  readonly #layers: Record<UILayer, Node>
  readonly lockUINode: Node
  readonly lockNode: Node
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

  /** The panels in sight, the front-most first. */
  panels(layer: UILayer): UIPanel[] {
    const inSight = this.get(layer).children.filter(n => n.active)
    return inSight.reverse().flatMap(n => panelOf(n) ?? [])
  }

  #maskOf(panel: UIPanel): Node | null {
    if (panel.layerIndex === UILayer.POP) return this.lockNode
    return panel.layerIndex === UILayer.UI && !panel.nolock ? this.lockUINode : null
  }

  /** Puts the mask of the panel's layer directly beneath the panel, which is the topmost. */
  lock(panel: UIPanel): void {
    const mask = this.#maskOf(panel)
    if (!mask) return
    mask.active = true
    mask.toFront()
    panel.node.toFront()
  }

  /** Moves the mask of a panel that has closed; it stays while another one that locks is open in the layer. */
  unlock(panel: UIPanel, open: ReadonlyMap<string, UIPanel>): void {
    const mask = this.#maskOf(panel)
    if (!mask) return
    const others = this.panels(panel.layerIndex).filter(p => p !== panel && open.get(p.panelId) === p)
    const locking = others.filter(p => this.#maskOf(p) === mask)
    const top = locking[0]
    if (!top) mask.active = false
    else if (mask === this.lockUINode) {
      const above = locking.some(p => p.node.siblingIndex > mask.siblingIndex)
      if (!above) mask.siblingIndex = 0
    } else {
      mask.toFront()
      mask.siblingIndex = top.node.siblingIndex
    }
  }
}
