import { press } from '../../engine/press'
import { ComponentBase } from '../../ui/panels/UIBase'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { ActionType, DIR } from '../../world/figures/CritterConst'
import RoleModelComp, { type Look, UNADORNED } from '../../world/figures/RoleModelComp'

interface Shown {
  name: string
  /** The parts of the player's figure that the look replaces. */
  look?: Look
  /** The model id of a creature that is shown in place of the player. */
  beast?: number
  /** The id of an effect that loops at the player's feet. */
  ground?: number
  /** The id of the footprint effect that a running player leaves behind. */
  prints?: number
  /** Whether there are looks before and after this one. */
  hasLeft?: boolean
  hasRight?: boolean
  /** Whether the player wears it; absent for what he can't wear. */
  isWorn?: boolean | undefined
  /** A text that says how to unlock the look. */
  hint?: string
}

/**
 * The creature stands at 78% of the height, below 56 px for the name. Map creatures are small, so they are enlarged.
 */
const [GROUND, NAME, ZOOM] = [0.78, 56, 1.8]

/**
 * A preview of a look that the player may not own yet, or of a companion, with arrows to the other looks of its kind.
 */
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
  /** Runs when an arrow is pressed: -1 for left, 1 for right. */
  onTurn: ((by: -1 | 1) => void) | null = null
  /** Runs when the player wants to put the look on or take it off. */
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
      // each print starts a little later than the one before, as when running
      for (const [i, print] of this.prints.entries()) print.play(prints, { startFrame: i * 2 })
      // without anything that would hide the footprints
      this.runner.changeRes(UNADORNED, ActionType.RUN, DIR.DIR_DOWN_RIGHT)
    }
    // the id of a large picture is the model id with a 9 in front
    if (beast) this.beast.play(Number(`9${beast}`))
    else this.beast.stopPlay()
    const isPlayerShown = !beast && !prints
    this.model.node.active = isPlayerShown
    if (isPlayerShown) this.model.changeRes(look, ActionType.Stand, DIR.DIR_DOWN)
  }

  #turn(by: -1 | 1): void {
    const before = this.txtLook.text
    this.onTurn?.(by)
    press.onSelectionChange(this.node, before, this.txtLook.text)
  }

  /** The checkbox changes only when the server has confirmed the change. */
  #tap(): void {
    this.checkbox.isChecked = this.#isWorn
    this.onWear?.()
  }
}
