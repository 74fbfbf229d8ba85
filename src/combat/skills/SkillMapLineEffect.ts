import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { CritterManager } from '../../world/figures/CritterManager'
import { CritterUtils, type Point } from '../../world/figures/CritterUtils'
import type { EffectComp } from '../../world/figures/EffectComp'
import { headBy } from './heading'
import { SkillEffect } from './SkillEffect'
import { showOnMap } from './SkillMapPosEffect'

/** Ms from one piece to the next. */
const PACE = 20
/** Behind the figures there. */
const BEHIND = -100

/** Runs over the ground: one piece after the other, in a straight line. */
export class SkillMapLineEffect extends SkillEffect {
  readonly #from: Readonly<Point>
  readonly #count: number
  readonly #gap: number
  /** When the next piece is due. */
  #due = this.startTime
  /** Pieces that have ended are empty. */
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
    const made = this.#pieces.length
    if (made < this.#count) {
      if (ServerTimeUtils.timeStamp >= this.#due) this.#add(made)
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
    piece.play(this.effectId, this.renderTime, 1, this.dir)
    headBy(piece, this.dir)
    this.#pieces.push(piece)
    this.#due += PACE
  }

  dispose(): void {
    for (const piece of this.#pieces.splice(0)) if (piece) CritterManager.instance.removeEffect(piece)
  }
}
