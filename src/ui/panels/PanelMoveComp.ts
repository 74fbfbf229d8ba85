import { ConfigAPI } from '../../core/ConfigAPI'
import type { Node } from '../../engine/Node'
import { onTouch } from '../../engine/touch'
import { ComponentBase } from './UIBase'

/** The only panel that players can move. */
const MOVABLE = 'LiveZhuLiPanelUI'
/** The distance from which a touch counts as a drag. */
const DRAG_DISTANCE = 5

/** Lets the player move a panel aside with a finger, on phones. */
export class PanelMoveComp extends ComponentBase {
  static override readonly className: string = 'PanelMoveComp'

  /** The part that can be dragged, named by `data-drag-node`. By default the whole panel. */
  dragNode: Node | null = this.node.find(this.node.settings.dragNode ?? '')

  override onLoad(): void {
    super.onLoad()
    const { node } = this
    if (!ConfigAPI.isMobile || node.name !== MOVABLE) return
    const handle = this.dragNode ?? node
    let from = { x: 0, y: 0 }
    this.own(onTouch(handle, 'touch-start', () => (from = { x: node.x, y: node.y })))
    this.own(
      onTouch(handle, 'touch-move', touch => {
        // touches count from the top, nodes from the bottom
        const [x, y] = [touch.x - touch.startX, touch.startY - touch.y]
        if (Math.hypot(x, y) > DRAG_DISTANCE) node.setPosition(from.x + x, from.y + y)
      }),
    )
  }
}
