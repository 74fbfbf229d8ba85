// What the grids of the bag, the storage and the like have in common.
import { GameUtils } from '../../core/GameUtils'
import { DragGroup } from '../../ui/dragging/dragging'
import type { ListComp } from '../../ui/widgets/ListComp'
import { ItemIndex } from '../things/ItemConst'
import BagCell, { type Content } from './BagCell'

interface Handling {
  container?: ItemIndex
  /** The slot that the first cell stands for. */
  first?(): number
  tap?(content: Content): void
  doubleTap?(content: Content): void
}

/** Cells show what they are given; things can be dragged between them. */
export function drawCells(list: ListComp<Content>, handling: Handling): void {
  const { container = ItemIndex.packge, first, tap, doubleTap } = handling
  const dragGroup = container === ItemIndex.storage ? DragGroup.Storage : DragGroup.Bag
  list.renderCallback = (node, index, content) => {
    const cell = node.getComponent(BagCell)
    const shown = () => cell?.dataSource as Content
    cell?.registerHandler({ click: () => tap?.(shown()), doubleClick: () => doubleTap?.(shown()) })
    try {
      // where only some things are shown, a thing's own slot isn't that of the cell
      const own = content && content !== 'lock' ? content.currentIndexY : (first?.() ?? 0) + index
      cell?.fill(content, { currentIndexX: container, currentIndexY: own, dragGroup })
    } catch (error) {
      // the rest of the grid is still drawn
      GameUtils.reportError(error)
    }
  }
}
