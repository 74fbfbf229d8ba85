import { CritterManager } from '../../world/figures/CritterManager'
import { CritterUtils, type Point } from '../../world/figures/CritterUtils'
import { EffectComp } from '../../world/figures/EffectComp'
import { SkillEffect } from './SkillEffect'

/** The number of plays. */
const ONCE = 1
/** Added to the z-index, so that the effect is drawn in front of figures on the same cell. */
const IN_FRONT = 1

/** An effect that plays once at a point of the map. */
export class SkillMapPosEffect extends SkillEffect {
  readonly #position: Readonly<Point>
  readonly #ahead: number
  #effect: EffectComp | null = null

  private constructor(
    position: Readonly<Point>,
    ahead: number,
    ...pars: [effectId: number, delay: number, time: number, dir: number]
  ) {
    super(...pars)
    this.#position = position
    this.#ahead = ahead
  }

  /**
   * Plays the effect on a cell. `delay` and `time`, its length, are in ms; 0 is the effect's own length. `ahead` is its
   * z-index relative to a figure on that cell.
   */
  static play(
    effectId: number,
    dir: number,
    x: number,
    y: number,
    delay = 0,
    time = 0,
    ahead = IN_FRONT,
  ): SkillMapPosEffect {
    const position = CritterUtils.logicPos2PixesPos(x, y)
    return SkillMapPosEffect.playAtPixels(effectId, dir, position.x, position.y, delay, time, ahead)
  }

  /** Like `play`, but at a position of the map in pixels. */
  static playAtPixels(
    effectId: number,
    dir: number,
    px: number,
    py: number,
    delay = 0,
    time = 0,
    ahead = IN_FRONT,
  ): SkillMapPosEffect {
    const effect = new SkillMapPosEffect({ x: px, y: py }, ahead, effectId, delay, time, dir)
    CritterManager.instance.addSkillEffect(effect)
    return effect
  }

  protected onStep(): void {
    if (this.#effect) this.ended = this.#effect.isEnd()
    else {
      this.#effect = showOnMap(this.#position, this.#ahead)
      this.#effect.play(this.effectId, this.renderTime, ONCE, this.dir)
    }
  }

  dispose(): void {
    if (this.#effect) CritterManager.instance.removeEffect(this.#effect)
    this.#effect = null
  }
}

/** Adds an empty effect to the layer of the figures, at a position in pixels. `ahead` is added to its z-index. */
export function showOnMap({ x, y }: Readonly<Point>, ahead: number): EffectComp {
  const effect = EffectComp.create()
  effect.node.setPosition(x, y)
  effect.node.zIndex = Math.abs(y) + ahead
  CritterManager.instance.addEffect(effect)
  return effect
}
