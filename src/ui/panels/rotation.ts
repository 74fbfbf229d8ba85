import { ConfigAPI } from '../../core/ConfigAPI'
import type { Node } from '../../engine/Node'
import { elementOf } from '../../engine/page/PageSkin'
import { nativeManager } from '../../needs/nativeManager'
import { pfManger } from '../../needs/pfManger'

/** Keeps the user interface clear of the notch, on the side that a phone's shell names. A browser's page knows it itself. */
export function setNotchInsets(ui: Node): void {
  if (!nativeManager.isNative()) return
  let inset = ConfigAPI.mobileHeight
  if (nativeManager.isNativeAndroid()) inset *= (ConfigAPI.designInitSize?.width ?? innerWidth) / innerWidth
  const side = ConfigAPI.statusBarDirection
  if (side !== '0' && side !== '1') return
  const isLeft = (side === '0') !== pfManger.isRotationSwapped()
  const { style } = elementOf(ui)
  style.left = isLeft ? `${inset}px` : '0'
  style.right = isLeft ? '0' : `${inset}px`
}
