import { type Disposer, Emitter } from '../Emitter'

export interface Size {
  width: number
  height: number
}

export const DESIGN: Readonly<Size> = { width: 1334, height: 750 }

/** The whole design is always seen; what the window has beyond it in one direction is room to use. */
function fitting(window: Size): Size {
  const scale = Math.min(window.width / DESIGN.width, window.height / DESIGN.height) || 1
  return { width: Math.round(window.width / scale), height: Math.round(window.height / scale) }
}

const RESIZE = 'resize'

/** Half of a tablet's screen may be higher than wide, though nobody holds it upright. */
const isHeldUpright = (): boolean =>
  matchMedia('(pointer: coarse)').matches && !screen.orientation?.type.startsWith('landscape')

/**
 * The one place that knows how design units lie on the page: a single transform on the stage's element. A
 * phone held upright shows the stage turned by a quarter.
 */
class Stage {
  el: HTMLElement | null = null
  width = DESIGN.width
  height = DESIGN.height
  scale = 1
  turned = false
  /** Gives the size in design units for a window. */
  policy: (window: Size) => Size = fitting
  /** The browser's page as the stage was fitted to it. */
  page: Size = { width: 0, height: 0 }
  /** Somebody writes on a phone, whose keyboard may take the lower part of the page for as long. */
  isWrittenOn = false
  /** Nothing of the map can be seen, so that nobody need draw it. */
  isMapCovered = false
  readonly #events = new Emitter()
  /** In the browser's pixels. */
  #raised = 0

  attach(el: HTMLElement): void {
    this.el = el
    const follow = () => {
      const isCut = innerWidth === this.page.width && innerHeight < this.page.height
      if (!this.isWrittenOn || !isCut) this.fit()
    }
    addEventListener('resize', follow)
    // browsers may say later than the new size which way they are held
    screen.orientation?.addEventListener('change', follow)
    this.fit()
  }

  fit(): void {
    const { el } = this
    if (!el) return
    const page = { width: innerWidth, height: innerHeight }
    this.page = page
    this.turned = page.height > page.width && isHeldUpright()
    const window = this.turned ? { width: page.height, height: page.width } : page
    const size = this.policy(window)
    this.width = size.width
    this.height = size.height
    this.scale = Math.min(window.width / size.width, window.height / size.height)
    const x = (window.width - size.width * this.scale) / 2
    const y = (window.height - size.height * this.scale) / 2
    const turn = this.turned ? `translate(${page.width}px) rotate(90deg) ` : ''
    el.style.transform = `${turn}translate(${x}px, ${y}px) scale(${this.scale})`
    el.style.width = `${size.width}px`
    el.style.height = `${size.height}px`
    el.style.setProperty('--scale', String(this.scale))
    el.classList.toggle('turned', this.turned)
    this.#events.emit(RESIZE)
  }

  /** Moves all of it up. */
  raise(by: number): void {
    this.#raised = by
    if (this.el) this.el.style.translate = by ? `0 ${-by}px` : ''
  }

  onResize(handler: () => void): Disposer {
    return this.#events.on(RESIZE, handler)
  }

  /** From the browser's client coordinates to design units. */
  toDesign(clientX: number, clientY: number): { x: number; y: number } {
    const down = clientY + this.#raised
    const { width, height } = this.page
    const [x, y] = this.turned ? [down, width - clientX] : [clientX, down]
    const [w, h] = this.turned ? [height, width] : [width, height]
    return {
      x: (x - (w - this.width * this.scale) / 2) / this.scale,
      y: (y - (h - this.height * this.scale) / 2) / this.scale,
    }
  }
}

export const stage = new Stage()
