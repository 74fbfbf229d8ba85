import { loop } from '../loop'
import type { Touch } from '../touch'
import { nodeAt } from './PageSkin'

/** The share of its speed that a gliding list keeps after a second. */
const GLIDE = 0.02
/** Design units a second below which a list stands still. */
const STILL = 20

/**
 * Scrolls an element with a pointer that the browser doesn't scroll by itself: a mouse, and any finger on a
 * stage that is turned.
 */
export class Drag {
  /** The last moves with their times, from which the speed at the end is taken. */
  #moves: { at: number; dx: number; dy: number }[] = []
  #end: (() => void) | null = null
  /** How many of its own units are one of the design: windows may be drawn larger. */
  readonly #unit: number

  constructor(readonly el: Element) {
    const node = nodeAt(el)
    this.#unit = node ? node.fromScreen(1, 0).x - node.fromScreen(0, 0).x : 1
  }

  /** "still" says that something else is being dragged. */
  move(touch: Touch, now: number): void {
    if (!touch.moved || this.el.matches('.still')) return
    touch.noClick = true
    this.#moves.push({ at: now, dx: touch.dx, dy: touch.dy })
    this.#scroll(touch.dx, touch.dy)
  }

  #scroll(dx: number, dy: number): void {
    this.el.scrollLeft -= dx * this.#unit
    this.el.scrollTop -= dy * this.#unit
  }

  /** Lets go: the list glides on and slows down. */
  release(now: number): void {
    const recent = this.#moves.filter(m => now - m.at < 100)
    let vx = recent.reduce((sum, m) => sum + m.dx, 0) * 10
    let vy = recent.reduce((sum, m) => sum + m.dy, 0) * 10
    this.#end = loop.addStep(dt => {
      if (Math.hypot(vx, vy) < STILL) {
        this.stop()
        return
      }
      this.#scroll(vx * dt, vy * dt)
      vx *= GLIDE ** dt
      vy *= GLIDE ** dt
    })
  }

  stop(): void {
    this.#end?.()
    this.#end = null
  }
}
