import { BinManager } from './BinManager'
import { ActionType, ModelType } from './CritterConst'
import { DressComp } from './DressComp'

/** Ms for which a frame is shown, if the effect has no speed of its own. */
const FRAME_TIME = 100

/** An effect that plays its frames. Its owner calls `onFrame`. */
export class EffectComp extends DressComp {
  static override readonly className: string = 'EffectComp'

  effectId = 0
  /** A number for owners that sort their effects by layers. */
  layer = 0
  #dir = 0
  #frameTime = FRAME_TIME
  #passed = 0
  /** The value of `#passed` at which the next frame is due. */
  #due = 0
  /** The plays that are left; infinite for an effect that plays until it is disposed. */
  #plays = 0
  #onEnd: ((effect: EffectComp) => void) | null = null

  /**
   * Plays an effect. `renderTime` is the duration of one play in ms, or 0 for the effect's own; a `playCount` of 0 is
   * endless.
   */
  play(
    effectId: number | string,
    renderTime = 0,
    playCount = 0,
    dir = 0,
    onEnd: ((effect: EffectComp) => void) | null = null,
  ): void {
    this.effectId = Number(effectId)
    this.setModel(BinManager.getInstance().getModel(ModelType.Effect, effectId), ActionType.Stand)
    this.#frameTime =
      renderTime > 0 ? renderTime / Math.max(1, this.frameCount) : (this.model?.frameTime ?? FRAME_TIME)
    this.#plays = playCount > 0 ? playCount : Number.POSITIVE_INFINITY
    this.#dir = dir
    this.#passed = this.#due = 0
    this.#onEnd = onEnd
    this.updateFrame(0, dir)
  }

  /** The opposite of `isEnd()`. */
  get isPlaying(): boolean {
    return this.#plays > 0
  }
  isEnd(): boolean {
    return this.#plays <= 0
  }

  /** Adds plays to a running effect. */
  addPlayCount(count: number): void {
    this.#plays += count
  }

  onFrame(dt: number): void {
    if (this.#plays <= 0) return
    this.#passed += dt * 1000
    if (this.#passed < this.#due) return
    const { frameCount } = this
    if (!frameCount) {
      // an effect that doesn't exist ends at once, so that whatever waits for its end continues
      if (Number.isFinite(this.#plays)) this.#end()
      return
    }
    const frame = Math.floor(this.#passed / this.#frameTime)
    const completedPlays = Math.floor(frame / frameCount)
    this.#plays -= completedPlays
    if (this.#plays <= 0) {
      this.#end()
      return
    }
    this.#passed -= completedPlays * frameCount * this.#frameTime
    this.#due = ((frame % frameCount) + 1) * this.#frameTime
    this.updateFrame(frame % frameCount, this.#dir)
  }
  /** Stops at the last frame. */
  #end(): void {
    this.#plays = 0
    this.updateFrame(Math.max(0, this.frameCount - 1), this.#dir)
    const onEnd = this.#onEnd
    this.#onEnd = null
    onEnd?.(this)
  }

  getName(): string {
    return this.node.name
  }
}
