import { loadOrder } from '../loadOrder'
import { ActionType, DIR, ModelType } from './CritterConst'
import { DressComp } from './DressComp'

/** Ms for which a frame is shown. */
const FRAME_TIME = 100

/** A layer of a figure in a window, which plays its frames by itself. */
export class DressUIComp extends DressComp {
  static override readonly className: string = 'DressUIComp'

  override rank = (): number => loadOrder.windows
  mCurrentFrame = 0
  #resId: number | string = 0
  #layer = ModelType.Cloth
  #action = ActionType.Stand
  #dir = DIR.DIR_DOWN
  #frameTime = 0
  #passed = 0

  /** The id of the model. Setting it keeps the layer, and shows the old model until the new one is loaded. */
  get resId(): number | string {
    return this.#resId
  }
  set resId(id: number | string) {
    this.changeRes(id, this.#layer)
  }

  /** Changes the model. Without a layer it is a whole figure, and the old one disappears before the new one loads. */
  changeRes(modelId: number | string, layer?: ModelType): void {
    if (layer === undefined && modelId !== this.#resId) this.setModel(null, this.#action)
    this.#resId = modelId
    this.#layer = layer ?? ModelType.Cloth
    this.updateModel(modelId, this.#layer, this.#action)
    this.updateFrame(this.mCurrentFrame, this.#dir)
  }

  /** Plays an action. With a frame time of 0 the caller chooses the frames by `updateFrame`. */
  play(action = ActionType.Stand, dir = DIR.DIR_DOWN, frameTime = FRAME_TIME): void {
    this.#action = action
    this.#dir = dir
    this.#frameTime = frameTime
    this.#passed = 0
    this.updateModel(this.#resId, this.#layer, action)
    this.updateFrame(0, dir)
  }

  override updateFrame(frame: number, dir: DIR): void {
    this.mCurrentFrame = frame
    super.updateFrame(frame, dir)
  }

  override update(dt: number): void {
    if (this.#frameTime <= 0 || !this.frameCount) return
    // the whole model may have been loaded since
    this.updateModel(this.#resId, this.#layer, this.#action)
    this.#passed += dt * 1000
    const frame = Math.floor(this.#passed / this.#frameTime) % this.frameCount
    if (frame !== this.mCurrentFrame) this.updateFrame(frame, this.#dir)
  }
}
