import type { TextureSource } from 'pixi.js'
import { fontFor } from '../assets'
import type { Disposer } from '../Emitter'
import type { Frame } from '../frames'
import type { Sheet, TextStyle } from '../Skin'
import { copyOf, forget } from './textures'

/** Width and height of a page in map pixels. */
const PAGE = 512

/** A text or colour drawn on a page. It keeps its place while it is shown, and after that until another needs it. */
interface Stroke {
  readonly page: Page
  readonly frame: Frame
  /** What its place on the page could take. */
  readonly width: number
  readonly height: number
  key: string
  holds: number
}

/** Places are given out in rows from the top. */
class Page implements Sheet {
  readonly key = 'ink'
  readonly width: number
  readonly height: number
  readonly image = document.createElement('canvas')
  readonly paint: CanvasRenderingContext2D
  readonly source: TextureSource
  changed = false
  #copies: Disposer[] = []
  #x = 0
  #y = 0
  #row = 0

  constructor(
    readonly ratio: number,
    width: number,
    height: number,
  ) {
    this.width = width
    this.height = height
    this.image.width = Math.ceil(width * ratio)
    this.image.height = Math.ceil(height * ratio)
    const paint = this.image.getContext('2d')
    if (!paint) throw new Error('no canvas to write on')
    this.paint = paint
    paint.scale(ratio, ratio)
    this.source = copyOf(this, 'plain').source
  }

  own(release: Disposer): void {
    this.#copies.push(release)
  }

  free(): void {
    for (const release of this.#copies.splice(0)) release()
  }

  place(width: number, height: number): { x: number; y: number } | null {
    if (this.#x + width > this.width) {
      this.#x = 0
      this.#y += this.#row
      this.#row = 0
    }
    if (width > this.width || this.#y + height > this.height) return null
    const at = { x: this.#x, y: this.#y }
    this.#x += width
    this.#row = Math.max(this.#row, height)
    return at
  }
}

/**
 * Names, titles and the plain colours of bars are drawn once, side by side on a few pages. All plates of a map
 * are cut from these, so they are drawn in one go.
 */
class Ink {
  #ratio = 1
  /** What writes each text anew that is shown. */
  readonly #shown = new Set<() => void>()
  #pages: Page[] = []
  readonly #strokes = new Map<string, Stroke>()

  /** Pixels of the screen for one of the map: texts are drawn as sharp as they are seen. */
  get ratio(): number {
    return this.#ratio
  }
  set ratio(ratio: number) {
    if (ratio === this.#ratio) return
    this.#ratio = ratio
    for (const write of [...this.#shown]) write()
  }

  /**
   * Hands the text over when its font is there, and again when the window has another size. It holds its place until
   * the returned disposer is called.
   */
  text(text: string, style: TextStyle, ready: (stroke: Stroke) => void): Disposer {
    const {
      size = 16,
      bold = false,
      outline = '',
      outlineWidth = 2,
      color = '#fff',
      align = 'center',
    } = style
    const font = `${bold ? 'bold ' : ''}${size}px ${family(style.font)}`
    const keyNow = () => [this.ratio, font, color, outline && outlineWidth, outline, align, text].join('|')
    let held: Stroke | null = null
    let wanted = true
    const take = (): void => {
      if (!wanted) return
      const key = keyNow()
      const last = held
      held =
        this.#strokes.get(key) ?? this.#write(key, text, { font, size, color, outline, outlineWidth, align })
      held.holds++
      if (last) last.holds--
      this.#shown.add(take)
      ready(held)
    }
    const loading = this.#strokes.has(keyNow()) ? null : fontFor(font, text)
    // a font that can't be loaded is no reason to show no name
    if (loading) loading.then(take, take)
    else take()
    return () => {
      wanted = false
      this.#shown.delete(take)
      if (held) held.holds--
      held = null
    }
  }

  #write(key: string, text: string, style: Required<Omit<TextStyle, 'bold'>>): Stroke {
    const { font, size, color, outline, outlineWidth, align } = style
    const lines = text.split('\n')
    const line = Math.ceil(size * 1.3)
    const edge = outline ? Math.ceil(outlineWidth) + 1 : 1
    const ruler = this.#ruler()
    ruler.font = font
    const inner = Math.max(...lines.map(l => ruler.measureText(l).width))
    // whole pixels of the screen all the way, or the text is blurred
    const whole = (length: number) => Math.ceil(length * this.ratio) / this.ratio
    const width = whole(inner + 2 * edge)
    const height = whole(line * lines.length + 2 * edge)
    const share = { left: 0, center: 0.5, right: 1 }[align]

    return this.#place(
      key,
      width,
      height,
      -whole(edge + inner * share),
      -whole(height / 2),
      (paint, x, y) => {
        paint.font = font
        paint.textAlign = align
        paint.textBaseline = 'middle'
        paint.lineJoin = 'round'
        paint.lineWidth = outlineWidth * 2
        paint.strokeStyle = outline
        paint.fillStyle = color
        for (const [i, l] of lines.entries()) {
          const at = [x + edge + inner * share, y + edge + line * (i + 0.5)] as const
          if (outline) paint.strokeText(l, ...at)
          paint.fillText(l, ...at)
        }
      },
    )
  }

  /** A spot of one colour, to be stretched to any size. */
  color(color: string): Stroke {
    const key = `|${color}`
    let stroke = this.#strokes.get(key)
    if (!stroke) {
      // only the middle is shown, so that no neighbour shines through at the edge
      stroke = this.#place(key, 4, 4, -2, -2, (paint, x, y) => {
        paint.fillStyle = color
        paint.fillRect(x, y, 4, 4)
      })
      Object.assign(stroke.frame, {
        x: stroke.frame.x + 1,
        y: stroke.frame.y + 1,
        w: 2,
        h: 2,
        dx: -1,
        dy: -1,
      })
      stroke.holds++
      this.#strokes.set(key, stroke)
    }
    return stroke
  }

  #place(
    key: string,
    width: number,
    height: number,
    dx: number,
    dy: number,
    draw: (paint: CanvasRenderingContext2D, x: number, y: number) => void,
  ): Stroke {
    const { page, x, y, room } = this.#find(width, height)
    const { paint } = page
    paint.save()
    paint.beginPath()
    paint.rect(x, y, room.width, room.height)
    paint.clip()
    paint.clearRect(x, y, room.width, room.height)
    draw(paint, x, y)
    paint.restore()
    page.changed = true
    const stroke = { page, key, holds: 0, frame: { x, y, w: width, h: height, dx, dy }, ...room }
    this.#strokes.set(key, stroke)
    return stroke
  }

  /** Free room first, then that of a text that nobody shows any more, then a new page. */
  #find(
    width: number,
    height: number,
  ): { page: Page; x: number; y: number; room: { width: number; height: number } } {
    const last = this.#pages.at(-1)
    const at = last?.ratio === this.ratio ? last.place(width, height) : null
    if (last && at) return { page: last, ...at, room: { width, height } }
    for (const old of this.#strokes.values()) {
      const fits = old.width >= width && old.height >= height && old.width * old.height < 2 * width * height
      if (old.holds || !fits || old.page.ratio !== this.ratio) continue
      this.#strokes.delete(old.key)
      forget(old.page, old.frame)
      return {
        page: old.page,
        x: old.frame.x,
        y: old.frame.y,
        room: { width: old.width, height: old.height },
      }
    }
    this.#freeOutgrown()
    const page = new Page(this.ratio, Math.max(PAGE, width), Math.max(PAGE, height))
    this.#pages.push(page)
    return { page, x: 0, y: 0, ...page.place(width, height), room: { width, height } }
  }

  /** Each size of the window has pages of its own; those of former ones go when nobody shows anything of them. */
  #freeOutgrown(): void {
    const shown = new Set<Page>()
    for (const { page, holds } of this.#strokes.values()) if (holds) shown.add(page)
    const isKept = (page: Page) => page.ratio === this.ratio || shown.has(page)
    for (const { key, page } of [...this.#strokes.values()]) if (!isKept(page)) this.#strokes.delete(key)
    for (const page of this.#pages) if (!isKept(page)) page.free()
    this.#pages = this.#pages.filter(isKept)
  }

  #ruler(): CanvasRenderingContext2D {
    return (this.#pages[0] ?? this.#find(1, 1).page).paint
  }

  /** Sends what was written since the last frame to the graphics card, each page once. */
  flush(): void {
    for (const page of this.#pages) {
      if (!page.changed) continue
      page.changed = false
      page.source.update()
    }
  }

  get pages(): number {
    return this.#pages.length
  }
}

export const ink = new Ink()

const families = new Map<string, string>()

/** A canvas knows no variables of the page's styles, and no inherited font. */
export function family(font = ''): string {
  let name = families.get(font)
  if (!name) {
    const style = getComputedStyle(document.body)
    const variable = /^var\((--[\w-]+)\)$/.exec(font)?.[1]
    name = (variable ? style.getPropertyValue(variable) : font) || style.fontFamily
    families.set(font, name)
  }
  return name
}
