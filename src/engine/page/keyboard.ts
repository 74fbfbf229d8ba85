// A phone's keyboard lies over the page, or cuts off its lower part: the page moves up, as far as is needed to see where one
// writes.
import { boxOf } from './boxOf'
import { stage } from './stage'

/** Browsers that can say where their keyboard lies. */
interface Keyboard extends EventTarget {
  /** Without this it says nothing. */
  overlaysContent: boolean
  readonly boundingRect: DOMRect
}
const keyboard = (navigator as Navigator & { virtualKeyboard?: Keyboard }).virtualKeyboard

/** What other phones leave of the page above it. */
const USUAL = { wide: 0.42, high: 0.55 }
/** Between what is written and the keyboard, in the browser's pixels. */
const GAP = 8

/** The browser has shown once that it tells of its keyboard: where it tells of none, there is none. */
let isTold = false

function topOfKeyboard(): number {
  const { width, height } = stage.page
  // some browsers move what is seen by themselves, too
  const seen = visualViewport ? visualViewport.offsetTop + visualViewport.height : height
  const top = Math.min(seen, height - (keyboard?.boundingRect.height ?? 0))
  // bars of the browser are no keyboard
  if (top < height * 0.8) isTold = true
  return isTold ? top : height * (width > height ? USUAL.wide : USUAL.high)
}

let box: HTMLElement | null = null

function raise(): void {
  if (!box) return
  stage.raise(0)
  // a box in a low row needs as much as one that stands alone
  stage.raise(Math.max(0, boxOf(box).bottom + GAP - topOfKeyboard()))
}

/** Somebody writes in that box, or no longer in any; then the page stays until `lower`. */
export function writeIn(el: HTMLElement | null): void {
  box = el && matchMedia('(pointer: coarse)').matches ? el : null
  stage.isWrittenOn = box !== null
  raise()
}

/** The page goes down again if nobody writes. A press that ended the writing has to find its button where it was. */
export function lower(): void {
  if (!box) stage.raise(0)
}

/** Follows the keyboard as it comes and goes. */
export function followKeyboard(signal: AbortSignal): void {
  if (keyboard) keyboard.overlaysContent = true
  keyboard?.addEventListener('geometrychange', raise, { signal })
  for (const change of ['resize', 'scroll']) visualViewport?.addEventListener(change, raise, { signal })
}
