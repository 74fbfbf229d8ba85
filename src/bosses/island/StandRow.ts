import { DataAPI } from '../../core/DataAPI'
import { Row } from '../../engine/page/View'
import { DressUIComp } from '../../world/figures/DressUIComp'
import './StandRow.css'

/** The largest would reach into the next. */
const SIZE = 0.75

/** A monster or a thing as it stands there, with its name, by its id. */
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
