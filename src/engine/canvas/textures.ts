import { groupD8, ImageSource, Rectangle, Texture, type TextureSource, type WebGLRenderer } from 'pixi.js'
import type { Frame } from '../frames'
import type { Sheet } from '../Skin'

/** How the colours of a whole sheet can be changed beyond what a tint does. */
export type Shade = 'plain' | 'gray' | 'bright'

/** A sheet on the graphics card, with the frames that have been drawn from it. */
export interface Copy {
  readonly source: TextureSource
  readonly frames: Map<Frame, Texture>
  /** Those drawn in another size, by width and height in whole pixels. */
  readonly sized: Map<Frame, Map<number, Texture>>
}

const copies = new WeakMap<Sheet, Partial<Record<Shade, Copy>>>()

/** In place of an image that only the graphics card has. The card takes none that is larger than its texture. */
const NOTHING = document.createElement('canvas')
NOTHING.width = NOTHING.height = 1

export function copyOf(sheet: Sheet, shade: Shade): Copy {
  let shades = copies.get(sheet)
  if (!shades) {
    shades = {}
    copies.set(sheet, shades)
    sheet.own?.(() => drop(sheet))
  }
  shades[shade] ??= {
    source: shade === 'plain' ? plain(sheet) : shaded(sheet, shade),
    frames: new Map(),
    sized: new Map(),
  }
  return shades[shade]
}

/** One that doesn't keep its image is clear until it is sent. */
function plain(sheet: Sheet): TextureSource {
  const { width, height, image, ratio = 1 } = sheet
  if (!sheet.read) return new ImageSource({ resource: image, resolution: ratio })
  const source = new ImageSource({ resource: NOTHING, width, height })
  source.autoGarbageCollect = false
  return source
}

/** Gives the graphics card the image of a sheet, which is whole just now. */
export function send(sheet: Sheet, { texture }: WebGLRenderer): void {
  const { source } = copyOf(sheet, 'plain')
  if (sheet.read) {
    source.resource = sheet.image
    source.resolution = sheet.ratio ?? 1
    source.update()
  }
  texture.initSource(source)
  if (sheet.read) source.resource = NOTHING
}

/** Lets go of what was cut for a frame that is no more. */
export function forget(sheet: Sheet, frame: Frame): void {
  for (const { frames } of Object.values(copies.get(sheet) ?? {})) {
    frames.get(frame)?.destroy()
    frames.delete(frame)
  }
}

function drop(sheet: Sheet): void {
  for (const copy of Object.values(copies.get(sheet) ?? {})) copy.source.unload()
  copies.delete(sheet)
}

/** Grey and bright figures are rare: a copy of their sheet costs less than a shader that all would pay for. */
function shaded(sheet: Sheet, shade: 'gray' | 'bright'): TextureSource {
  const { pixelWidth, pixelHeight, resolution } = copyOf(sheet, 'plain').source
  const canvas = document.createElement('canvas')
  canvas.width = pixelWidth
  canvas.height = pixelHeight
  paintShade(canvas, sheet, shade)
  const source = new ImageSource({ resource: canvas, resolution })
  if (sheet.read && !sheet.isWhole) {
    const end = sheet.read(() => {
      paintShade(canvas, sheet, shade)
      source.update()
      end()
    })
  }
  return source
}

function paintShade(canvas: HTMLCanvasElement, { image }: Sheet, shade: 'gray' | 'bright'): void {
  const { width, height } = canvas
  const paint = canvas.getContext('2d')
  if (!paint) return
  const cover = (mode: GlobalCompositeOperation, color: string): void => {
    paint.globalCompositeOperation = mode
    paint.fillStyle = color
    paint.fillRect(0, 0, width, height)
  }
  paint.globalCompositeOperation = 'copy'
  paint.drawImage(image, 0, 0, width, height)
  if (shade === 'gray') cover('saturation', '#808080')
  else cover('lighter', '#3c3428')
  // the colours above also filled what was clear
  paint.globalCompositeOperation = 'destination-in'
  paint.drawImage(image, 0, 0, width, height)
}

/**
 * A frame as a texture that already knows where it stands from the figure's feet, so that showing another frame
 * is one assignment.
 */
export function textureOf({ source, frames }: Copy, frame: Frame): Texture {
  let texture = frames.get(frame)
  if (!texture) {
    const { w, h, zoom = 1 } = frame
    texture = cut(source, frame, w * zoom, h * zoom)
    frames.set(frame, texture)
  }
  return texture
}

/** All bars and tiles of one size share a texture, as all figures do that show the same frame. */
export function sizedTextureOf(
  { source, sized }: Copy,
  frame: Frame,
  width: number,
  height: number,
): Texture {
  const [w, h] = [Math.round(width), Math.round(height)]
  const key = w * 0x10000 + h
  let sizes = sized.get(frame)
  if (!sizes) {
    sizes = new Map()
    sized.set(frame, sizes)
  }
  let texture = sizes.get(key)
  if (!texture) {
    texture = cut(source, frame, w, h)
    sizes.set(key, texture)
  }
  return texture
}

function cut(source: TextureSource, frame: Frame, width: number, height: number): Texture {
  const { x, y, w, h, dx, dy } = frame
  return new Texture({
    source,
    frame: new Rectangle(x, y, w, h),
    trim: new Rectangle((dx * width) / w, (dy * height) / h, width, height),
    orig: new Rectangle(0, 0, width, height),
    ...(frame.flip ? { rotate: groupD8.MIRROR_HORIZONTAL } : {}),
  })
}
