// Common parts of the grids of the bag, the storage and similar windows.
import { GameUtils } from '../../core/GameUtils'
import { DragGroup } from '../../ui/dragging/dragging'
import type { ListComp } from '../../ui/widgets/ListComp'
import { ItemIndex } from '../things/ItemConst'
import BagCell, { type Content } from './BagCell'

interface GridOptions {
  container?: ItemIndex
  /** The slot that the first cell shows, on later pages of a storage. */
  firstSlot?(): number
  tap?(content: Content): void
  doubleTap?(content: Content): void
}

/** Makes a list draw its items in cells between which they can be dragged. */
export function drawCells(list: ListComp<Content>, handling: GridOptions): void {
  const { container = ItemIndex.packge, firstSlot, tap, doubleTap } = handling
  const dragGroup = container === ItemIndex.storage ? DragGroup.Storage : DragGroup.Bag
  list.renderCallback = (node, index, content) => {
    const cell = node.getComponent(BagCell)
    const contentNow = () => cell?.dataSource as Content
    cell?.registerHandler({ click: () => tap?.(contentNow()), doubleClick: () => doubleTap?.(contentNow()) })
    try {
      // a filtered list shows items in other cells than those of their slots
      const slot = content && content !== 'lock' ? content.currentIndexY : (firstSlot?.() ?? 0) + index
      cell?.fill(content, { currentIndexX: container, currentIndexY: slot, dragGroup })
    } catch (error) {
      // the rest of the grid is still drawn
      GameUtils.reportError(error)
    }
  }
}
