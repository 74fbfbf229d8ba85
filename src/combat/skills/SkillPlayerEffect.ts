import { CritterManager } from '../../world/figures/CritterManager'
import { EffectComp } from '../../world/figures/EffectComp'
import { CHEST, turnToDirection } from './heading'
import { SkillEffect } from './SkillEffect'

/** The number of plays. */
const ONCE = 1
/** The z-index in front of the figure's body, which has 100. */
const IN_FRONT = 101

/** An effect that plays once on a figure, and moves with it. */
export class SkillPlayerEffect extends SkillEffect {
  readonly #owner: string
  readonly #zIndex: number
  #effect: EffectComp | null = null

  private constructor(
    owner: string,
    zIndex: number,
    ...pars: [effectId: number, delay: number, time: number, dir: number]
  ) {
    super(...pars)
    this.#owner = owner
    this.#zIndex = zIndex
  }

  /** `delay` and `time`, the length of the effect, are in ms; 0 is the effect's own length. */
  static play(
    owner: string,
    effectId: number,
    dir: number,
    delay = 0,
    time = 0,
    zIndex = IN_FRONT,
  ): SkillPlayerEffect {
    const effect = new SkillPlayerEffect(owner, zIndex, effectId, delay, time, dir)
    CritterManager.instance.addSkillEffect(effect)
    return effect
  }

  protected onStep(dt: number): void {
    if (!this.#effect) this.#begin()
    this.#effect?.onFrame(dt)
    // the effect is removed together with its figure
    this.ended = !this.#effect?.isValid || this.#effect.isEnd()
  }

  #begin(): void {
    const node = CritterManager.instance.getCritterBase(this.#owner)?.node
    if (!node?.running) return
    this.#effect = EffectComp.create(node)
    this.#effect.node.zIndex = this.#zIndex
    this.#effect.play(this.effectId, this.renderTime, ONCE, this.dir)
    // effects that turn are drawn around their middle, all others above the feet
    if (turnToDirection(this.#effect, this.dir)) this.#effect.node.y = CHEST
    node.sortChildren()
  }

  dispose(): void {
    if (this.#effect?.isValid) this.#effect.dispose()
    this.#effect = null
  }
}
