import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { UIPanel } from '../../ui/panels/UIPanel'
import type { TianGuanRow } from './tables'
import { clearedFloors, floorRows } from './trial'

class Treasure extends Row<TianGuanRow> {
  readonly cell = this.part('cell', ItemCell)
  readonly txt_floor = this.label('txt_floor')

  show({ index, reward, isGrand }: TianGuanRow): void {
    const [id, count] = reward[0] ?? ['', 0]
    this.cell.init({ id, count }, { showBinded: false })
    this.cell.showFlag(index <= clearedFloors())
    this.txt_floor.text = `${index}层`
    this.txt_floor.color = isGrand ? '#ffcf6a' : '#f3e4c8'
  }
}

/** The window with the treasures of all floors of the trial tower, and which of them the player has won. */
export default class TianGuanRewardPanel extends UIPanel {
  static override readonly className: string = 'TianGuanRewardPanel'

  readonly floors = this.list('floors', Treasure)

  override draw(): void {
    this.floors.data = floorRows()
  }
}
