import type { EyePlayer } from '../../../protocol/codec'
import { ComponentBase } from '../../ui/panels/UIBase'
import RoleModelComp from '../../world/figures/RoleModelComp'

/** One of the first three of a ranking, or the place that waits for him. */
export class Champion extends ComponentBase {
  static override readonly className: string = 'Champion'

  readonly model = this.part('model', RoleModelComp)
  readonly nobody = this.child('nobody')
  readonly txtName = this.label('txtName')

  show(player: EyePlayer | undefined, name: string): void {
    const isThere = player !== undefined && name !== ''
    this.model.node.active = isThere
    this.nobody.active = !isThere
    this.txtName.text = name
    if (isThere) this.model.showPlayer(player)
  }
}
