import { ATT } from '../../config/ATT'
import type { Critter } from '../../world/figures/Critter'
import { CritterType } from '../../world/figures/CritterConst'
import { TargetRow } from './TargetRow'
import { inPercent } from './targetShow'

/** An entry in the desktop's list of possible targets. */
export default class TargetListItem extends TargetRow {
  static override readonly className: string = 'TargetListItem'

  override init(critter: Critter): void {
    super.init(critter)
    this.txtLv.text = `Lv.${critter.getData().getNumber(ATT.net_level)}`
    this.imgHead.frame = critter.type === CritterType.PLAYER ? 'mainui_user' : 'mainui_monster'
  }
  protected override showLife(life: number): void {
    this.barHp.text = inPercent(life)
  }
}
