// Keeps the text box visible above a phone's keyboard, which covers or cuts off the lower part of the page. The page
// moves up as far as necessary.
import { boxOf } from './boxOf'
import { stage } from './stage'

/** The browser's VirtualKeyboard interface, which not all browsers have. */
interface Keyboard extends EventTarget {
  /** Has to be true for `boundingRect` to be reported. */
  overlaysContent: boolean
  readonly boundingRect: DOMRect
}
const keyboard = (navigator as Navigator & { virtualKeyboard?: Keyboard }).virtualKeyboard

/**
 * The usual share of the page's height that stays visible, in landscape and portrait format. It is used for browsers
 * that don't report their keyboard.
 */
const VISIBLE_SHARE = { wide: 0.42, high: 0.55 }
/** The distance between the text box and the keyboard, in the browser's pixels. */
const GAP = 8

/** Whether the browser has ever reported its keyboard. If it does, it is also right when it reports none. */
let isReported = false

function topOfKeyboard(): number {
  const { width, height } = stage.page
  // some browsers move the visible part of the page themselves
  const visibleHeight = visualViewport ? visualViewport.offsetTop + visualViewport.height : height
  const top = Math.min(visibleHeight, height - (keyboard?.boundingRect.height ?? 0))
  // a small difference comes from the browser's toolbars
  if (top < height * 0.8) isReported = true
  return isReported ? top : height * (width > height ? VISIBLE_SHARE.wide : VISIBLE_SHARE.high)
}

let box: HTMLElement | null = null

function raisePage(): void {
  if (!box) return
  stage.raise(0)
  // the distance is calculated from the bottom of the box, wherever it is on the page
  stage.raise(Math.max(0, boxOf(box).bottom + GAP - topOfKeyboard()))
}

/**
 * Called when the player starts typing in a box, or stops (null). After that the page stays raised until `lowerPage`.
 */
export function setTypingIn(el: HTMLElement | null): void {
  box = el && matchMedia('(pointer: coarse)').matches ? el : null
  stage.isTypedOn = box !== null
  raisePage()
}

/**
 * Moves the page down again if nobody is typing. This is a separate step, because a press that ends the typing must
 * find its button in the same position.
 */
export function lowerPage(): void {
  if (!box) stage.raise(0)
}

/** Follows the keyboard when it opens, closes or changes its size. */
export function followKeyboard(signal: AbortSignal): void {
  if (keyboard) keyboard.overlaysContent = true
  keyboard?.addEventListener('geometrychange', raisePage, { signal })
  for (const change of ['resize', 'scroll']) visualViewport?.addEventListener(change, raisePage, { signal })
}
