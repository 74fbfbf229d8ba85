import { ATT } from '../../config/ATT'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { ComponentBase } from '../../ui/panels/UIBase'
import type { Critter } from '../../world/figures/Critter'
import { CritterType } from '../../world/figures/CritterConst'
import { lifeOf } from './targetShow'

/** An entry in the list of possible targets. It is drawn again when the figure's life changes. */
export abstract class TargetRow extends ComponentBase {
  readonly barHp = this.progress('barHp')
  readonly txtName = this.label('txtName')
  readonly txtLv = this.label('txtLv')
  readonly imgHead = this.sprite('imgHead')
  protected critter: Critter | null = null
  /** The share of life that is shown; -1 before the first time. */
  #life = -1

  init(critter: Critter): void {
    this.critter = critter
    this.#life = -1
    const attributes = critter.getData()
    const name = String(attributes.getValue(ATT.net_name) ?? '')
    this.txtName.text = critter.type === CritterType.PLAYER ? GameUtils.getRealName(name) : name
    this.update()
  }

  override update(): void {
    // the target can also be selected on the map
    this.mark('chosen', !!this.critter && GameAPI.me.targetId === this.critter.id)
    const attributes = this.critter?.getData()
    const life = attributes ? lifeOf(attributes) : this.#life
    if (life === this.#life) return
    this.#life = life
    this.barHp.value = life
    this.showLife(life)
  }
  /** Shows the life as a text, in layouts that have one. */
  protected showLife(_life: number): void {}
}
