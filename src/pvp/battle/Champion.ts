import type { EyePlayer } from '../../../protocol/codec'
import { ComponentBase } from '../../ui/panels/UIBase'
import RoleModelComp from '../../world/figures/RoleModelComp'

/** One of the first three of a ranking, or the place that waits for him. */
export class Champion extends ComponentBase {
  static override readonly className: string = 'Champion'

  readonly model = this.part('model', RoleModelComp)
  readonly nobody = this.child('nobody')
  readonly txtName = this.label('txtName')

  /** `isWhole`: also what others may wear on the head and before them. */
  show(player: EyePlayer | undefined, name: string, isWhole = false): void {
    const isThere = player !== undefined && name !== ''
    this.model.node.active = isThere
    this.nobody.active = !isThere
    this.txtName.text = name
    if (!isThere) return
    this.model.showPlayer(player)
    if (isWhole) this.model.showOtherSpecialEquipByEyePlayer(player)
  }
}
