import { type Disposer, Emitter } from '../Emitter'

export interface Size {
  width: number
  height: number
}

/** The size of the design in design units. */
export const DESIGN: Readonly<Size> = { width: 1334, height: 750 }

/**
 * The size of the stage for a window. The whole design is always visible; a wider or higher window adds space in one
 * direction.
 */
function defaultSize(window: Size): Size {
  const scale = Math.min(window.width / DESIGN.width, window.height / DESIGN.height) || 1
  return { width: Math.round(window.width / scale), height: Math.round(window.height / scale) }
}

const RESIZE = 'resize'

/** Whether a phone is held upright. The window of a tablet may be higher than wide although the device isn't. */
const isHeldUpright = (): boolean =>
  matchMedia('(pointer: coarse)').matches && !screen.orientation?.type.startsWith('landscape')

/**
 * Places the game on the page and converts between design units and the browser's pixels. A single transform of the
 * stage's element does it. On a phone that is held upright, the stage is turned by 90 degrees.
 */
class Stage {
  el: HTMLElement | null = null
  /** The size of the visible stage in design units. */
  width = DESIGN.width
  height = DESIGN.height
  /** The browser's pixels per design unit. */
  scale = 1
  /** Whether the stage is turned by 90 degrees. */
  turned = false
  /** Returns the size in design units for a window. The game may replace it. */
  policy: (window: Size) => Size = defaultSize
  /** The size of the browser's page when the stage was last fitted. */
  page: Size = { width: 0, height: 0 }
  /** Whether the player is typing on a phone, whose keyboard may make the page smaller for now. */
  isTypedOn = false
  /** Whether the map is completely covered, so that it needn't be drawn. */
  isMapCovered = false
  readonly #events = new Emitter()
  /** By how many of the browser's pixels the stage is moved up. */
  #raised = 0

  attach(el: HTMLElement): void {
    this.el = el
    const fitUnlessTyping = () => {
      const isShortened = innerWidth === this.page.width && innerHeight < this.page.height
      if (!this.isTypedOn || !isShortened) this.fit()
    }
    addEventListener('resize', fitUnlessTyping)
    // some browsers report the orientation only after the new size
    screen.orientation?.addEventListener('change', fitUnlessTyping)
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

  /** Moves the whole stage up, in the browser's pixels. */
  raise(pixels: number): void {
    this.#raised = pixels
    if (this.el) this.el.style.translate = pixels ? `0 ${-pixels}px` : ''
  }

  onResize(handler: () => void): Disposer {
    return this.#events.on(RESIZE, handler)
  }

  /** Converts the browser's client coordinates to design units. */
  toDesign(clientX: number, clientY: number): { x: number; y: number } {
    const down = clientY + this.#raised
    const { width, height } = this.page
    // the top of a turned stage is at the right edge of the page
    const [x, y] = this.turned ? [down, width - clientX] : [clientX, down]
    const [w, h] = this.turned ? [height, width] : [width, height]
    return {
      x: (x - (w - this.width * this.scale) / 2) / this.scale,
      y: (y - (h - this.height * this.scale) / 2) / this.scale,
    }
  }
}

/** The area of the page on which the game is shown. */
export const stage = new Stage()
