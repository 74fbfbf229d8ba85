import { ConfigAPI } from '../core/ConfigAPI'
import type { Node } from '../engine/Node'
import { elementOf } from '../engine/page/PageSkin'
import { platform } from './needs'

/** How far the user interface keeps from the screen's left and right edge, in design units. */
export const notchInsets = { left: 0, right: 0 }

/** In a phone's shell the notch is on the side that the shell names; in a browser the page knows it itself. */
export function setNotchInsets(ui: Node): void {
  if (!platform.isNative()) return
  let inset = ConfigAPI.mobileHeight
  if (platform.isAndroidNative()) inset *= (ConfigAPI.designInitSize?.width ?? innerWidth) / innerWidth
  const side = ConfigAPI.statusBarDirection
  if (side !== '0' && side !== '1') return
  const left = (side === '0') !== platform.isRotationSwapped()
  notchInsets.left = left ? inset : 0
  notchInsets.right = left ? 0 : inset
  const { style } = elementOf(ui)
  style.left = `${notchInsets.left}px`
  style.right = `${notchInsets.right}px`
}
