import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import type { SkillEffect as Running } from '../../world/figures/CritterManager'

/** Something that a skill shows: it begins after a while, plays, and is disposed when it has ended. */
export abstract class SkillEffect implements Running {
  readonly effectId: number
  readonly dir: number
  /** By the time stamp, in ms. */
  readonly startTime: number
  /** What one play takes, in ms; 0 leaves it to the effect. */
  readonly renderTime: number
  protected ended = false
  hasBegun = false

  constructor(effectId: number | string, delay = 0, renderTime = 0, dir = 0) {
    this.effectId = Number(effectId)
    this.startTime = ServerTimeUtils.timeStamp + delay
    this.renderTime = renderTime
    this.dir = dir
  }

  onFrame(dt: number): void {
    if (!this.hasBegun && ServerTimeUtils.timeStamp < this.startTime) return
    this.hasBegun = true
    this.onStep(dt)
  }
  /** Each frame from the beginning on. */
  protected abstract onStep(dt: number): void

  isEnd(): boolean {
    return this.ended
  }
  abstract dispose(): void
}
