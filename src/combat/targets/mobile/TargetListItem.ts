import { ATT } from '../../../config/ATT'
import { JOB } from '../../../config/enums'
import type { Critter } from '../../../world/figures/Critter'
import { CritterType } from '../../../world/figures/CritterConst'
import { TargetRow } from '../TargetRow'

/** The value of `team_lead` for team leaders. */
const IS_LEADER = 0

/** An entry in the phone's list of possible targets, which also shows the mana of players. */
export default class TargetListItem extends TargetRow {
  static override readonly className: string = 'TargetListItem'

  readonly barMp = this.progress('barMp')
  readonly imgTeam = this.child('imgTeam')

  override init(critter: Critter): void {
    super.init(critter)
    const attributes = critter.getData()
    const isPlayer = critter.type === CritterType.PLAYER
    const job = attributes.getNumber(ATT.net_job)
    this.txtLv.text = `lv.${attributes.getNumber(ATT.net_level)}`
    this.imgHead.frame = isPlayer ? `main_job${job}` : 'main_boss'
    const usesMana = isPlayer && job !== JOB.ZHANSHI
    this.barMp.node.active = usesMana
    // the sign of a team's leader belongs to the bar for mana, so warriors have none
    this.imgTeam.active =
      usesMana && attributes.getValue(ATT.team_lead) === IS_LEADER && !!attributes.getValue(ATT.net_teamid)
    this.#showMana()
  }

  override update(): void {
    super.update()
    this.#showMana()
  }
  #showMana(): void {
    const attributes = this.barMp.node.active ? this.critter?.getData() : undefined
    if (attributes)
      this.barMp.value = attributes.getNumber(ATT.net_mp) / (attributes.getNumber(ATT.net_maxmp) || 1)
  }
}
