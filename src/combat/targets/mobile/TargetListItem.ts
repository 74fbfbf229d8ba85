import { ATT } from '../../../config/ATT'
import { JOB } from '../../../config/enums'
import type { Critter } from '../../../world/figures/Critter'
import { CritterType } from '../../../world/figures/CritterConst'
import { TargetRow } from '../TargetRow'

/** What `team_lead` is for leaders. */
const LEADS = 0

export default class TargetListItem extends TargetRow {
  static override readonly className: string = 'TargetListItem'

  readonly barMp = this.progress('barMp')
  readonly imgTeam = this.child('imgTeam')

  override init(critter: Critter): void {
    super.init(critter)
    const bag = critter.getData()
    const isPlayer = critter.type === CritterType.PLAYER
    const job = bag.getNumber(ATT.net_job)
    this.txtLv.text = `lv.${bag.getNumber(ATT.net_level)}`
    this.imgHead.frame = isPlayer ? `main_job${job}` : 'main_boss'
    const casts = isPlayer && job !== JOB.ZHANSHI
    this.barMp.node.active = casts
    this.imgTeam.active = casts && bag.getValue(ATT.team_lead) === LEADS && !!bag.getValue(ATT.net_teamid)
    this.#showMagic()
  }

  override update(): void {
    super.update()
    this.#showMagic()
  }
  #showMagic(): void {
    const bag = this.barMp.node.active ? this.critter?.getData() : undefined
    if (bag) this.barMp.value = bag.getNumber(ATT.net_mp) / (bag.getNumber(ATT.net_maxmp) || 1)
  }
}
