import { GameUtils } from '../../core/GameUtils'
import { ComponentBase } from '../../ui/panels/UIBase'
import RoleModelComp from '../../world/figures/RoleModelComp'

type Seen = Parameters<RoleModelComp['showPlayer']>[0] & { name: string }

/** The holder of an office or title, or its vacant place. */
export class Officer extends ComponentBase {
  static override readonly className: string = 'Officer'

  readonly txtOffice = this.label('txtOffice')
  readonly model = this.part('model', RoleModelComp)
  readonly imgNoRole = this.child('imgNoRole')
  readonly txtNoRole = this.child('txtNoRole')
  readonly txtRoleName = this.label('txtRoleName')

  /** Shows the holder, if there is one. `name` is the text below him, by default his name with his server. */
  show(officer: Seen | undefined, name = GameUtils.getRealName2(officer?.name ?? '')): void {
    const isHeld = officer !== undefined && officer.name !== ''
    this.imgNoRole.active = this.txtNoRole.active = !isHeld
    this.txtRoleName.node.active = this.model.node.active = isHeld
    if (!isHeld) return
    this.txtRoleName.text = name
    this.model.showPlayer(officer)
    this.model.play()
  }
}
