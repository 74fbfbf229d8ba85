import { ConfigAPI } from '../../core/ConfigAPI'
import type { Node } from '../../engine/Node'
import { elementOf } from '../../engine/page/PageSkin'
import { nativeManager } from '../../needs/nativeManager'
import { pfManger } from '../../needs/pfManger'

/**
 * Moves the user interface away from a phone's notch. The phone's shell reports the side and the size, in pixels of the
 * page. Pages in a browser don't need this.
 */
export function setNotchInsets(ui: Node): void {
  if (!nativeManager.isNative()) return
  const side = ConfigAPI.statusBarDirection
  if (side !== '0' && side !== '1') return
  // "0" is the left side, except on phones whose shell reports the sides the other way round
  const isLeft = (side === '0') !== pfManger.isRotationSwapped()
  const notch = `calc(${ConfigAPI.mobileHeight}px / var(--scale, 1))`
  const { style } = elementOf(ui)
  style.left = isLeft ? notch : '0'
  style.right = isLeft ? '0' : notch
}
