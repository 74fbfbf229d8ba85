import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { CritterManager } from '../../world/figures/CritterManager'
import { CritterUtils, type Point } from '../../world/figures/CritterUtils'
import type { EffectComp } from '../../world/figures/EffectComp'
import { turnToDirection } from './heading'
import { SkillEffect } from './SkillEffect'
import { showOnMap } from './SkillMapPosEffect'

/** The number of times that each piece plays. */
const ONCE = 1
/** Ms between the appearance of one piece and the next. */
const PACE = 20
/** Added to the z-index, so that pieces are drawn behind figures on the same cell. */
const BEHIND = -100

/** An effect that runs over the ground in a straight line, one piece after the other. */
export class SkillMapLineEffect extends SkillEffect {
  readonly #from: Readonly<Point>
  readonly #count: number
  readonly #gap: number
  /** The time stamp at which the next piece appears. */
  #due = this.startTime
  /** The pieces so far; null for one that has ended. */
  readonly #pieces: (EffectComp | null)[] = []

  private constructor(
    from: Readonly<Point>,
    count: number,
    gap: number,
    ...pars: [effectId: number, delay: number, time: number, dir: number]
  ) {
    super(...pars)
    this.#from = from
    this.#count = count
    this.#gap = gap
  }

  /**
   * Plays `count` pieces in the direction `dir`, the first on the given cell and each next one `gap` cells farther.
   * `delay` and `time`, the length of a piece, are in ms; 0 is the effect's own length.
   */
  static play(
    effectId: number,
    dir: number,
    x: number,
    y: number,
    delay = 0,
    time = 0,
    count = 1,
    gap = 1,
  ): SkillMapLineEffect {
    const effect = new SkillMapLineEffect({ x, y }, count, gap, effectId, delay, time, dir)
    CritterManager.instance.addSkillEffect(effect)
    return effect
  }

  protected onStep(): void {
    const count = this.#pieces.length
    if (count < this.#count) {
      if (ServerTimeUtils.timeStamp >= this.#due) this.#add(count)
      return
    }
    this.#pieces.forEach((piece, i) => {
      if (!piece?.isEnd()) return
      CritterManager.instance.removeEffect(piece)
      this.#pieces[i] = null
    })
    this.ended = this.#pieces.every(piece => !piece)
  }

  #add(index: number): void {
    const cell = CritterUtils.getOffsetPosByDir(this.#from, this.dir, index * this.#gap)
    const piece = showOnMap(CritterUtils.logicPos2PixesPos(cell.x, cell.y), BEHIND)
    piece.play(this.effectId, this.renderTime, ONCE, this.dir)
    turnToDirection(piece, this.dir)
    this.#pieces.push(piece)
    this.#due += PACE
  }

  dispose(): void {
    for (const piece of this.#pieces.splice(0)) if (piece) CritterManager.instance.removeEffect(piece)
  }
}
