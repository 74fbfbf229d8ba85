import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import type { SkillEffect as Running } from '../../world/figures/CritterManager'

/** A visual effect of a skill. It begins after a delay, plays, and is disposed at its end. */
export abstract class SkillEffect implements Running {
  readonly effectId: number
  readonly dir: number
  /** The time stamp in ms at which it begins. */
  readonly startTime: number
  /** Length of one play in ms; 0 for the effect's own length. */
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
  /** Runs in each frame once the effect has begun. */
  protected abstract onStep(dt: number): void

  isEnd(): boolean {
    return this.ended
  }
  abstract dispose(): void
}
