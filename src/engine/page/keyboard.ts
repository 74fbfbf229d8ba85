// A phone's keyboard lies over the page: the page moves up, as far as is needed to see where one writes.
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

function topOfKeyboard(): number {
  const height = keyboard?.boundingRect.height ?? 0
  if (height) return innerHeight - height
  const seen = visualViewport?.height ?? innerHeight
  // bars of the browser are no keyboard
  if (seen < innerHeight * 0.8) return seen
  return innerHeight * (innerWidth > innerHeight ? USUAL.wide : USUAL.high)
}

let box: HTMLElement | null = null

function raise(): void {
  if (!box) return
  stage.raise(0)
  // a box in a low row needs as much as one that stands alone
  stage.raise(Math.max(0, box.getBoundingClientRect().bottom + GAP - topOfKeyboard()))
}

/** Ms in which a press that ends the writing still finds its button where it was. */
const PRESS = 150
let lowering = 0

/** Somebody writes in that box, or no longer in any. */
export function writeIn(el: HTMLElement | null): void {
  clearTimeout(lowering)
  box = el && matchMedia('(pointer: coarse)').matches ? el : null
  if (box) raise()
  else lowering = window.setTimeout(() => stage.raise(0), PRESS)
}

/** Follows the keyboard as it comes and goes. */
export function followKeyboard(signal: AbortSignal): void {
  if (keyboard) keyboard.overlaysContent = true
  keyboard?.addEventListener('geometrychange', raise, { signal })
  visualViewport?.addEventListener('resize', raise, { signal })
}
