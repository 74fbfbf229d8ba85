import { DataAPI } from '../../core/DataAPI'
import { Row } from '../../engine/page/View'
import { DressUIComp } from '../../world/figures/DressUIComp'
import './StandRow.css'

/** The scale of the figures: at full size the largest ones would overlap. */
const SIZE = 0.75

/** The figure of a monster or a thing with its name, by its id. */
export class StandRow extends Row<string> {
  readonly role = this.part('role', DressUIComp)
  readonly name = this.label('name')

  override onLoad(): void {
    super.onLoad()
    this.role.node.scale = SIZE
  }

  show(id: string): void {
    const model = DataAPI.getMonsterData(id)
    this.node.active = model !== undefined
    if (!model) return
    this.name.text = model.name
    this.role.changeRes(model.resId)
    this.role.play()
  }
}
