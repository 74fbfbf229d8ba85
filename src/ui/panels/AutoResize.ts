import { ConfigAPI } from '../../core/ConfigAPI'
import { MyLog } from '../../core/MyLog'
import { DESIGN, type Size, stage } from '../../engine/page/stage'
import { ComponentBase } from './UIBase'

/** The ratio of width to height, rounded to two decimals. */
const ratioOf = ({ width, height }: Size): number => Math.round((width / height) * 100) / 100

/**
 * The size in design units of the stage for a window of the browser. On a phone the stage fills the window without
 * borders. Where the window is larger than the design, there is additional space.
 */
export function designSizeFor(window: Size, isMobile: boolean): Size {
  const sx = window.width / DESIGN.width
  const sy = window.height / DESIGN.height
  const isNarrow = ratioOf(window) <= ratioOf(DESIGN)
  let scale = Math.min(sx, sy, 1)
  if (isMobile) scale = isNarrow ? sx : sy
  return { width: Math.round(window.width / scale), height: Math.round(window.height / scale) }
}

/** A component of a scene's root. It fits the stage to the window, and publishes the size of the view. */
export class AutoResize extends ComponentBase {
  static override readonly className: string = 'AutoResize'

  override onLoad(): void {
    super.onLoad()
    if (!ConfigAPI.designInitSize) {
      ConfigAPI.designInitSize = { ...DESIGN }
      MyLog.log('designInitSize:', ConfigAPI.designInitSize)
    }
    stage.policy = window => designSizeFor(window, ConfigAPI.isMobile)
    this.own(stage.onResize(() => this.#publish()))
    stage.fit()
  }

  #publish(): void {
    const { width, height } = stage
    MyLog.log('显示尺寸', innerWidth, innerHeight)
    MyLog.log('自适应尺寸:', width, height)
    ConfigAPI.curViewSize = { width, height }
    ConfigAPI.halfScreenWidth = Math.floor(width / 2)
    ConfigAPI.halfScreenHeight = Math.floor(height / 2)
  }
}
