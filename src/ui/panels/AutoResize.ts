import { ConfigAPI } from '../../core/ConfigAPI'
import { MyLog } from '../../core/MyLog'
import { DESIGN, type Size, stage } from '../../engine/page/stage'
import { ComponentBase } from './UIBase'

const twoDecimals = (n: number) => Math.round(n * 100) / 100

/**
 * The size in design units at which a window of the browser shows the game. A phone is filled without borders:
 * what it has beyond the design's shape is room to use.
 */
export function designSizeFor(window: Size, isMobile: boolean): Size {
  const sx = window.width / DESIGN.width
  const sy = window.height / DESIGN.height
  const narrow = twoDecimals(window.width / window.height) <= 1.78
  const scale = isMobile ? (narrow ? sx : sy) : Math.min(sx, sy, 1)
  return { width: Math.round(window.width / scale), height: Math.round(window.height / scale) }
}

/** On the root of a scene: fits the stage and tells the game how large its view is. */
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
