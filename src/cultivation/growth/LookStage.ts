import { press } from '../../engine/press'
import { ComponentBase } from '../../ui/panels/UIBase'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { ActionType, DIR } from '../../world/figures/CritterConst'
import RoleModelComp, { type Look } from '../../world/figures/RoleModelComp'

interface Shown {
  name: string
  /** What it changes on the player's figure. */
  look?: Look
  /** In place of the player a creature, by its model. */
  beast?: number
  /** An effect at the feet; it plays again and again. */
  ground?: number
  /** An effect that stays behind where the player runs. */
  prints?: number
  hasLeft?: boolean
  hasRight?: boolean
  /** Whether the player wears it; absent for what he can't wear. */
  isWorn?: boolean | undefined
  /** What it takes to have it. */
  hint?: string
}

/** Nothing hides the prints. */
const BARE: Look = { guangHuanId: 0, hunhuanLv: 0, wingId: 0, fabaoId: 0 }
/** Where the ground is, seen from above; the name needs the first of it. Creatures are drawn for the map, and enlarged. */
const [GROUND, NAME, ZOOM] = [0.78, 56, 1.8]

/** The player in something that he may not have yet, or a companion, with a way to the others of its kind. */
export default class LookStage extends ComponentBase {
  static override readonly className: string = 'LookStage'

  readonly txtLook = this.label('txtLook')
  readonly txtHint = this.label('txtHint')
  readonly model = this.part('model', RoleModelComp)
  readonly ground = this.part('ground', EffectUIComp)
  readonly beast = this.part('beast', EffectUIComp)
  readonly way = this.child('way')
  readonly prints = [1, 2, 3].map(n => this.part(`way/print${n}`, EffectUIComp))
  readonly runner = this.part('way/runner', RoleModelComp)
  readonly btn_left = this.button('btn_left', () => this.#turn(-1))
  readonly btn_right = this.button('btn_right', () => this.#turn(1))
  readonly checkbox = this.toggle('checkbox', () => this.#tap())
  /** One to the left or to the right. */
  onTurn: ((by: -1 | 1) => void) | null = null
  /** The player wishes to wear what is shown, or to take it off. */
  onWear: (() => void) | null = null
  #isWorn = false

  override onLoad(): void {
    super.onLoad()
    this.beast.room = () => {
      const { width, height } = this.node.measure()
      return { width: width / ZOOM, height: (height * GROUND - NAME) / ZOOM }
    }
  }

  show({
    name,
    look,
    beast = 0,
    ground = 0,
    prints = 0,
    hasLeft = false,
    hasRight = false,
    isWorn,
    hint = '',
  }: Shown): void {
    this.txtLook.text = name
    this.txtHint.text = hint
    this.btn_left.node.active = hasLeft
    this.btn_right.node.active = hasRight
    this.checkbox.node.active = isWorn !== undefined
    this.#isWorn = isWorn ?? false
    this.checkbox.isChecked = this.#isWorn
    if (ground) this.ground.play(ground)
    else this.ground.stopPlay()
    this.way.active = prints > 0
    if (prints) {
      // one after the other, as they are left
      for (const [i, print] of this.prints.entries()) print.play(prints, { startFrame: i * 2 })
      this.runner.changeRes(BARE, ActionType.RUN, DIR.DIR_DOWN_RIGHT)
    }
    this.model.node.active = !beast && !prints
    // the large pictures have the numbers of the models with a 9 before them
    if (beast) this.beast.play(Number(`9${beast}`))
    else if (!prints) {
      this.beast.stopPlay()
      this.model.changeRes(look, ActionType.Stand, DIR.DIR_DOWN)
    }
  }

  #turn(by: -1 | 1): void {
    const before = this.txtLook.text
    this.onTurn?.(by)
    press.choose(this.node, before, this.txtLook.text)
  }

  /** The box shows what is worn, which only the server's answer changes. */
  #tap(): void {
    this.checkbox.isChecked = this.#isWorn
    this.onWear?.()
  }
}
