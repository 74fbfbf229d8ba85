import { ConfigAPI } from '../../core/ConfigAPI'
import type { Node } from '../../engine/Node'
import { onTouch } from '../../engine/touch'
import { ComponentBase } from './UIBase'

const MOVABLE = 'LiveZhuLiPanelUI'
const REACH = 5

/** Lets a finger drag the one panel that players put aside while they watch something else. */
export default class PanelMoveComp extends ComponentBase {
  static override readonly className: string = 'PanelMoveComp'

  /** What is grabbed, named by `data-drag-node`; the panel itself without it. */
  dragNode: Node | null = this.node.find(this.node.settings.dragNode ?? '')

  override onLoad(): void {
    super.onLoad()
    const { node } = this
    if (!ConfigAPI.isMobile || node.name !== MOVABLE) return
    const grip = this.dragNode ?? node
    let from = { x: 0, y: 0 }
    this.own(onTouch(grip, 'touch-start', () => (from = { x: node.x, y: node.y })))
    this.own(
      onTouch(grip, 'touch-move', touch => {
        const [x, y] = [touch.x - touch.startX, touch.startY - touch.y]
        if (Math.hypot(x, y) > REACH) node.setPosition(from.x + x, from.y + y)
      }),
    )
  }
}

export { PanelMoveComp }
