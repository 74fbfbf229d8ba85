import { fontFor } from '../assets'
import { Component } from '../Component'
import type { Frame } from '../frames'
import { Node } from '../Node'
import type { Sheet } from '../Skin'

/** How the signs of a number font look. */
export interface DigitStyle {
  size: number
  font: string
  /** The colour at the top, and at the bottom where it changes on the way. */
  color: string
  lower?: string
  outline: string
  outlineWidth?: number
  /** Letters that stand for a word, as "b" for 暴击. */
  words?: Readonly<Record<string, string>>
}

interface Glyph {
  frame: Frame
  /** How far the next sign stands from this one. */
  step: number
}

/** Digits, signs and words drawn once. Numbers that change all the time are put together from them. */
export interface DigitFont {
  readonly sheet: Sheet
  readonly size: number
  readonly glyphs: ReadonlyMap<string, Glyph>
}

const SIGNS = '0123456789+-/.,:%xF万亿'
/** Numbers jump at the player in twice their size. */
const RATIO = 2

/** Waits for the font's files; if these can't be had, the signs are drawn in another font. */
export async function digitFont(style: DigitStyle): Promise<DigitFont> {
  const { size, color, lower = color, outline, outlineWidth = size / 8, words = {} } = style
  const texts = new Map([...[...SIGNS].map(sign => [sign, sign] as const), ...Object.entries(words)])
  const css = `${size}px ${style.font}`
  await fontFor(css, [...texts.values()].join(''))?.catch(() => {})

  const image = document.createElement('canvas')
  const ruler = image.getContext('2d')
  if (!ruler) throw new Error('no canvas to write on')
  ruler.font = css
  const edge = Math.ceil(outlineWidth) + 1
  const h = Math.ceil(size * 1.2) + 2 * edge
  const glyphs = new Map<string, Glyph>()
  let x = 0
  for (const [letter, text] of texts) {
    const step = ruler.measureText(text).width
    const w = Math.ceil(step) + 2 * edge
    glyphs.set(letter, { step, frame: { x, y: 0, w, h, dx: -edge, dy: -h / 2 } })
    x += w
  }

  image.width = x * RATIO
  image.height = h * RATIO
  const paint = image.getContext('2d')
  if (!paint) throw new Error('no canvas to write on')
  paint.scale(RATIO, RATIO)
  paint.font = css
  paint.textBaseline = 'middle'
  paint.lineJoin = 'round'
  paint.lineWidth = outlineWidth * 2
  paint.strokeStyle = outline
  const fill = paint.createLinearGradient(0, (h - size) / 2, 0, (h + size) / 2)
  fill.addColorStop(0.2, color)
  fill.addColorStop(0.8, lower)
  paint.fillStyle = fill
  for (const [letter, text] of texts) {
    const at = (glyphs.get(letter)?.frame.x ?? 0) + edge
    paint.strokeText(text, at, h / 2)
    paint.fillText(text, at, h / 2)
  }
  return { sheet: { key: `digits ${css}`, width: x, height: h, ratio: RATIO, image }, size, glyphs }
}

/** Shows a number in a font of signs, on the map as in windows. Signs that the font lacks leave no gap. */
export class Digits extends Component {
  static override readonly className: string = 'Digits'

  #font: DigitFont | null = null
  #text = ''
  /** Where the number stands from the node's point: 0 begins there, 1 ends there. */
  align = 0.5
  readonly #signs: Node[] = []

  get text(): string {
    return this.#text
  }

  show(text: string, font: DigitFont | null = this.#font): void {
    if (text === this.#text && font === this.#font) return
    this.#text = text
    this.#font = font
    this.redraw()
  }

  redraw(): void {
    const font = this.#font
    const glyphs = [...(font ? this.#text : '')].flatMap(sign => font?.glyphs.get(sign) ?? [])
    let x = -this.align * glyphs.reduce((width, glyph) => width + glyph.step, 0)
    while (this.#signs.length < glyphs.length) this.#signs.push(this.node.addChild(new Node('sign')))
    for (const [i, sign] of this.#signs.entries()) {
      const glyph = glyphs[i]
      sign.active = glyph !== undefined
      if (!glyph || !font) continue
      sign.x = x
      sign.skin?.showFrame(font.sheet, glyph.frame)
      x += glyph.step
    }
  }
}
