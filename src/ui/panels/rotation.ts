import { ConfigAPI } from '../../core/ConfigAPI'
import type { Node } from '../../engine/Node'
import { elementOf } from '../../engine/page/PageSkin'
import { nativeManager } from '../../needs/nativeManager'
import { pfManger } from '../../needs/pfManger'

/**
 * Keeps the user interface clear of the notch, on the side that a phone's shell names. It tells its size in the page's
 * pixels. A browser's page knows both itself.
 */
export function setNotchInsets(ui: Node): void {
  if (!nativeManager.isNative()) return
  const side = ConfigAPI.statusBarDirection
  if (side !== '0' && side !== '1') return
  const isLeft = (side === '0') !== pfManger.isRotationSwapped()
  const notch = `calc(${ConfigAPI.mobileHeight}px / var(--scale, 1))`
  const { style } = elementOf(ui)
  style.left = isLeft ? notch : '0'
  style.right = isLeft ? '0' : notch
}
