import { CritterManager } from '../../world/figures/CritterManager'
import { CritterUtils, type Point } from '../../world/figures/CritterUtils'
import type { EffectComp } from '../../world/figures/EffectComp'
import { CHEST, turnTowards } from './heading'
import { SkillEffect } from './SkillEffect'
import { showOnMap } from './SkillMapPosEffect'

/** Default length of a flight in ms. */
const FLIGHT = 300
/** Added to the z-index, so that the effect is drawn in front of nearby figures. */
const IN_FRONT = 100

/** An effect that flies from a figure to a cell. */
export class SkillFlyEffect extends SkillEffect {
  readonly #owner: string
  readonly #to: Readonly<Point>
  #from: Readonly<Point> = { x: 0, y: 0 }
  #passed = 0
  #effect: EffectComp | null = null

  protected constructor(
    owner: string,
    to: Readonly<Point>,
    ...pars: [effectId: number, delay: number, time: number, dir: number]
  ) {
    super(...pars)
    this.#owner = owner
    this.#to = to
  }

  /** Lets the effect fly from the figure `owner` to a cell. `delay` and `time`, its length (0: the default), are in ms. */
  static play(
    owner: string,
    effectId: number,
    dir: number,
    x: number,
    y: number,
    delay = 0,
    time = FLIGHT,
  ): SkillFlyEffect {
    const to = CritterUtils.logicPos2PixesPos(x, y)
    const effect = new SkillFlyEffect(
      owner,
      { x: to.x, y: to.y + CHEST },
      effectId,
      delay,
      time || FLIGHT,
      dir,
    )
    CritterManager.instance.addSkillEffect(effect)
    return effect
  }

  protected onStep(dt: number): void {
    const effect = (this.#effect ??= this.#begin())
    this.#passed += dt * 1000
    if (!effect || this.#passed >= this.renderTime) {
      this.ended = true
      return
    }
    const share = this.#passed / this.renderTime
    const [from, to] = [this.#from, this.#to]
    effect.node.setPosition(from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share)
    effect.node.zIndex = Math.abs(effect.node.y) + IN_FRONT
  }

  #begin(): EffectComp | null {
    const node = CritterManager.instance.getCritterBase(this.#owner)?.node
    if (!node) return null
    this.#from = { x: node.x, y: node.y + CHEST }
    const effect = showOnMap(this.#from, IN_FRONT)
    const [ownLength, untilRemoved] = [0, 0]
    effect.play(this.effectId, ownLength, untilRemoved, this.dir)
    turnTowards(effect, this.#to.x - this.#from.x, this.#to.y - this.#from.y)
    return effect
  }

  dispose(): void {
    if (this.#effect) CritterManager.instance.removeEffect(this.#effect)
    this.#effect = null
  }
}
