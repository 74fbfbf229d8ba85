import { BinManager } from './BinManager'
import { ActionType, ModelType } from './CritterConst'
import { DressComp } from './DressComp'

const FRAME_TIME = 100

/** Plays the frames of an effect. Its owner drives it by `onFrame`. */
export class EffectComp extends DressComp {
  static override readonly className: string = 'EffectComp'

  effectId = 0
  /** Free for owners that sort effects by layers. */
  layer = 0
  #dir = 0
  #frameTime = FRAME_TIME
  #passed = 0
  /** When there is something new to show. */
  #due = 0
  /** Plays left; endless for an effect that goes on until it is disposed. */
  #plays = 0
  #onEnd: ((effect: EffectComp) => void) | null = null

  /** `renderTime` is what one whole play takes, in milliseconds; 0 leaves it to the effect. */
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

  get isPlaying(): boolean {
    return this.#plays > 0
  }
  isEnd(): boolean {
    return this.#plays <= 0
  }

  /** Lets a running effect play `count` more times. */
  addPlayCount(count: number): void {
    this.#plays += count
  }

  onFrame(dt: number): void {
    if (this.#plays <= 0) return
    this.#passed += dt * 1000
    if (this.#passed < this.#due) return
    const { frameCount } = this
    // an effect that nobody has drawn is over at once, so that what waits for its end goes on
    const frame = frameCount ? Math.floor(this.#passed / this.#frameTime) : Number.POSITIVE_INFINITY
    const plays = frameCount ? Math.floor(frame / frameCount) : this.#plays
    if (plays && Number.isFinite(this.#plays)) this.#plays -= plays
    if (this.#plays <= 0) {
      this.updateFrame(Math.max(0, frameCount - 1), this.#dir)
      const onEnd = this.#onEnd
      this.#onEnd = null
      onEnd?.(this)
      return
    }
    if (!frameCount) return
    this.#passed -= plays * frameCount * this.#frameTime
    this.#due = ((frame % frameCount) + 1) * this.#frameTime
    this.updateFrame(frame % frameCount, this.#dir)
  }

  getName(): string {
    return this.node.name
  }
}
