import type { Disposer } from '../Emitter'
import { type Frame, wholeOf } from '../frames'
import type { Sheet } from '../Skin'

/** Draws a frame of a sheet on a small canvas. The frame's origin, such as a figure's feet, is at the node's point. */
export class Picture {
  readonly #canvas = document.createElement('canvas')
  readonly #pen = this.#canvas.getContext('2d')
  #sheet: Sheet | null = null
  #frame: Frame | null = null
  #color = 0xffffff
  /** Releases the sheet's full image. */
  #release: Disposer | undefined

  constructor(parent: HTMLElement) {
    this.#canvas.className = 'frame'
    parent.prepend(this.#canvas)
  }

  tint(color: number): void {
    if (color === this.#color) return
    this.#color = color
    this.#draw()
  }

  show(sheet: Sheet | null, frame: Frame | null): void {
    this.#frame = frame
    if (sheet !== this.#sheet) {
      this.#release?.()
      this.#sheet = sheet
      this.#release = sheet?.keepFullImage?.(() => this.#draw())
    }
    this.#draw()
  }

  end(): void {
    this.#release?.()
  }

  #draw(): void {
    const [sheet, cut] = [this.#sheet, this.#frame]
    const canvas = this.#canvas
    canvas.hidden = !sheet
    const pen = this.#pen
    if (!pen || !sheet) return
    const frame = cut ?? wholeOf(sheet)
    // the canvas only grows, because each new size allocates memory
    if (canvas.width < frame.w) canvas.width = frame.w
    if (canvas.height < frame.h) canvas.height = frame.h
    canvas.style.translate = `${frame.dx}px ${frame.dy}px`
    pen.resetTransform()
    pen.clearRect(0, 0, canvas.width, canvas.height)
    if (frame.flip) pen.setTransform(-1, 0, 0, 1, frame.w, 0)
    const ratio = sheet.ratio ?? 1
    const part = [frame.x * ratio, frame.y * ratio, frame.w * ratio, frame.h * ratio] as const
    pen.drawImage(sheet.image, ...part, 0, 0, frame.w, frame.h)
    if (this.#color === 0xffffff) return
    pen.globalCompositeOperation = 'multiply'
    pen.fillStyle = `#${this.#color.toString(16).padStart(6, '0')}`
    pen.fillRect(0, 0, frame.w, frame.h)
    // the colour also filled transparent areas: these are cleared again
    pen.globalCompositeOperation = 'destination-in'
    pen.drawImage(sheet.image, ...part, 0, 0, frame.w, frame.h)
    pen.globalCompositeOperation = 'source-over'
  }
}
