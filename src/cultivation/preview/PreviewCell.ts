import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'

/** An item in the preview of gods and demons. */
export class PreviewCell extends Row<string> {
  readonly cell = this.part('cell', ItemCell)
  show(id: string): void {
    this.cell.init({ id, count: 1 }, { showBinded: false })
  }
}
