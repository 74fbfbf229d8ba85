import type { TextureSource } from 'pixi.js'
import { fontFor } from '../assets'
import type { Disposer } from '../Emitter'
import type { Frame } from '../frames'
import type { Sheet, TextStyle } from '../Skin'
import { copyOf, removeFrame } from './textures'

/** The width and height of a page in map pixels. */
const PAGE_SIZE = 512

/**
 * A text or colour on a page of the atlas. Its area is reserved while it is shown. After that it stays until another
 * text needs the area.
 */
interface AtlasEntry {
  readonly page: Page
  readonly frame: Frame
  /** The reserved area, which may be larger than the text. */
  readonly width: number
  readonly height: number
  key: string
  /** The number of nodes that show it. */
  holds: number
}

/** A page of the atlas: a canvas with many texts. Areas are assigned in rows from the top. */
class Page implements Sheet {
  readonly key = 'ink'
  readonly width: number
  readonly height: number
  readonly image = document.createElement('canvas')
  readonly paint: CanvasRenderingContext2D
  readonly source: TextureSource
  changed = false
  #copies: Disposer[] = []
  /** The position of the next area, and the height of its row. */
  #x = 0
  #y = 0
  #rowHeight = 0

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

  /** Reserves an area. Returns null if the page has no room for it. */
  reserve(width: number, height: number): { x: number; y: number } | null {
    if (this.#x + width > this.width) {
      this.#x = 0
      this.#y += this.#rowHeight
      this.#rowHeight = 0
    }
    if (width > this.width || this.#y + height > this.height) return null
    const position = { x: this.#x, y: this.#y }
    this.#x += width
    this.#rowHeight = Math.max(this.#rowHeight, height)
    return position
  }
}

/**
 * A texture atlas for the texts on the map, such as names and titles, and for the plain colours of bars. Each is drawn
 * once on one of a few shared pages, so that the graphics card can draw all of them together.
 */
class TextAtlas {
  #ratio = 1
  /** Functions that draw the shown texts again. */
  readonly #redraws = new Set<() => void>()
  #pages: Page[] = []
  readonly #entries = new Map<string, AtlasEntry>()

  /** Screen pixels per map pixel. When it changes, all shown texts are drawn again, so that they stay sharp. */
  get ratio(): number {
    return this.#ratio
  }
  set ratio(ratio: number) {
    if (ratio === this.#ratio) return
    this.#ratio = ratio
    for (const write of [...this.#redraws]) write()
  }

  /**
   * Draws a text. `ready` receives it once its font is loaded, and again whenever `ratio` changes. Its area is reserved
   * until the returned function is called.
   */
  text(text: string, style: TextStyle, ready: (entry: AtlasEntry) => void): Disposer {
    const {
      size = 16,
      bold = false,
      outline = '',
      outlineWidth = 2,
      color = '#fff',
      align = 'center',
    } = style
    const font = `${bold ? 'bold ' : ''}${size}px ${fontFamily(style.font)}`
    const currentKey = () =>
      [this.ratio, font, color, outline && outlineWidth, outline, align, text].join('|')
    let entry: AtlasEntry | null = null
    let isWanted = true
    const show = (): void => {
      if (!isWanted) return
      const key = currentKey()
      const previous = entry
      entry =
        this.#entries.get(key) ?? this.#write(key, text, { font, size, color, outline, outlineWidth, align })
      entry.holds++
      if (previous) previous.holds--
      this.#redraws.add(show)
      ready(entry)
    }
    const loading = this.#entries.has(currentKey()) ? null : fontFor(font, text)
    // if the font can't be loaded, the text is shown in another one
    if (loading) loading.then(show, show)
    else show()
    return () => {
      isWanted = false
      this.#redraws.delete(show)
      if (entry) entry.holds--
      entry = null
    }
  }

  #write(key: string, text: string, style: Required<Omit<TextStyle, 'bold'>>): AtlasEntry {
    const { font, size, color, outline, outlineWidth, align } = style
    const lines = text.split('\n')
    const lineHeight = Math.ceil(size * 1.3)
    // the space around the letters, for their outline
    const edge = outline ? Math.ceil(outlineWidth) + 1 : 1
    const ruler = this.#ruler()
    ruler.font = font
    const inner = Math.max(...lines.map(l => ruler.measureText(l).width))
    // sizes are rounded up to whole screen pixels, or the text would be blurred
    const roundUp = (length: number) => Math.ceil(length * this.ratio) / this.ratio
    const width = roundUp(inner + 2 * edge)
    const height = roundUp(lineHeight * lines.length + 2 * edge)
    // the part of the text that is to the left of the node's point
    const share = { left: 0, center: 0.5, right: 1 }[align]
    const dx = -roundUp(edge + inner * share)
    const dy = -roundUp(height / 2)
    return this.#place(key, { width, height, dx, dy }, (paint, x, y) => {
      paint.font = font
      paint.textAlign = align
      paint.textBaseline = 'middle'
      paint.lineJoin = 'round'
      // the inner half of the stroke is covered by the letters
      paint.lineWidth = outlineWidth * 2
      paint.strokeStyle = outline
      paint.fillStyle = color
      for (const [i, l] of lines.entries()) {
        const position = [x + edge + inner * share, y + edge + lineHeight * (i + 0.5)] as const
        if (outline) paint.strokeText(l, ...position)
        paint.fillText(l, ...position)
      }
    })
  }

  /** A small area of one colour, which can be stretched to any size. */
  color(color: string): AtlasEntry {
    const key = `|${color}`
    let entry = this.#entries.get(key)
    if (!entry) {
      // only the middle is used, so that neighbouring texts don't show at the edges
      entry = this.#place(key, { width: 4, height: 4, dx: -2, dy: -2 }, (paint, x, y) => {
        paint.fillStyle = color
        paint.fillRect(x, y, 4, 4)
      })
      Object.assign(entry.frame, {
        x: entry.frame.x + 1,
        y: entry.frame.y + 1,
        w: 2,
        h: 2,
        dx: -1,
        dy: -1,
      })
      // it is never released, because bars have only a few colours
      entry.holds++
    }
    return entry
  }

  /**
   * Finds an area and draws on it. `dx` and `dy` are the position of its top-left corner relative to the node's point.
   */
  #place(
    key: string,
    { width, height, dx, dy }: { width: number; height: number; dx: number; dy: number },
    draw: (paint: CanvasRenderingContext2D, x: number, y: number) => void,
  ): AtlasEntry {
    const { page, x, y, room } = this.#findArea(width, height)
    const { paint } = page
    paint.save()
    paint.beginPath()
    paint.rect(x, y, room.width, room.height)
    paint.clip()
    paint.clearRect(x, y, room.width, room.height)
    draw(paint, x, y)
    paint.restore()
    page.changed = true
    const entry = { page, key, holds: 0, frame: { x, y, w: width, h: height, dx, dy }, ...room }
    this.#entries.set(key, entry)
    return entry
  }

  /** Finds an area for a text: first free space, then the area of a text that isn't shown any more, then a new page. */
  #findArea(
    width: number,
    height: number,
  ): { page: Page; x: number; y: number; room: { width: number; height: number } } {
    const last = this.#pages.at(-1)
    const position = last?.ratio === this.ratio ? last.reserve(width, height) : null
    if (last && position) return { page: last, ...position, room: { width, height } }
    for (const unused of this.#entries.values()) {
      // a small text isn't worth a large area
      const fits =
        unused.width >= width && unused.height >= height && unused.width * unused.height < 2 * width * height
      if (unused.holds || !fits || unused.page.ratio !== this.ratio) continue
      this.#entries.delete(unused.key)
      removeFrame(unused.page, unused.frame)
      return {
        page: unused.page,
        x: unused.frame.x,
        y: unused.frame.y,
        room: { width: unused.width, height: unused.height },
      }
    }
    this.#freeOldPages()
    const page = new Page(this.ratio, Math.max(PAGE_SIZE, width), Math.max(PAGE_SIZE, height))
    this.#pages.push(page)
    // the first area of a page begins in its corner
    return { page, x: 0, y: 0, ...page.reserve(width, height), room: { width, height } }
  }

  /** Frees pages of another `ratio` once none of their texts is shown. */
  #freeOldPages(): void {
    const shown = new Set<Page>()
    for (const { page, holds } of this.#entries.values()) if (holds) shown.add(page)
    const isKept = (page: Page) => page.ratio === this.ratio || shown.has(page)
    for (const { key, page } of [...this.#entries.values()]) if (!isKept(page)) this.#entries.delete(key)
    for (const page of this.#pages) if (!isKept(page)) page.free()
    this.#pages = this.#pages.filter(isKept)
  }

  /** A canvas context for measuring texts: that of the first page, which is made if there is none yet. */
  #ruler(): CanvasRenderingContext2D {
    return (this.#pages[0] ?? this.#findArea(1, 1).page).paint
  }

  /** Sends changed pages to the graphics card, once per frame. */
  flush(): void {
    for (const page of this.#pages) {
      if (!page.changed) continue
      page.changed = false
      page.source.update()
    }
  }

  /** The number of pages. */
  get pages(): number {
    return this.#pages.length
  }
}

/** The texts and plain colours on the map. */
export const ink = new TextAtlas()

const families = new Map<string, string>()

/** The name of a font for a canvas, which doesn't know the CSS variables and the inherited font of the page. */
export function fontFamily(font = ''): string {
  let name = families.get(font)
  if (!name) {
    const style = getComputedStyle(document.body)
    const variable = /^var\((--[\w-]+)\)$/.exec(font)?.[1]
    name = (variable ? style.getPropertyValue(variable) : font) || style.fontFamily
    families.set(font, name)
  }
  return name
}
