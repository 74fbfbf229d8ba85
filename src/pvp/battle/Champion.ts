import type { EyePlayer } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { ComponentBase } from '../../ui/panels/UIBase'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import RoleModelComp from '../../world/figures/RoleModelComp'

/** The figure of one of the first three players of a ranking, or an empty place. */
export class Champion extends ComponentBase {
  static override readonly className: string = 'Champion'

  readonly model = this.part('model', RoleModelComp)
  readonly title = this.part('title', EffectUIComp)
  readonly nobody = this.child('nobody')
  readonly txtName = this.label('txtName')

  /** Shows a player. With `showsSpecialGear` he also wears his hat and his shield. */
  show(player: EyePlayer | undefined, name: string, showsSpecialGear = false): void {
    const isThere = player !== undefined && name !== ''
    this.model.node.active = isThere
    this.nobody.active = !isThere
    this.txtName.text = name
    // the first of the titles that he wears
    const [title] = isThere ? player.titleList.toSorted((a, b) => a.place - b.place) : []
    const effect = title && DataManager.getData('TitleCfg', title.id)?.resId
    this.title.node.active = Boolean(effect)
    if (effect) this.title.play(effect)
    if (!isThere) return
    this.model.showPlayer(player)
    if (showsSpecialGear) this.model.showOtherSpecialEquipByEyePlayer(player)
  }
}
