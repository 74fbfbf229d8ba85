import { groupD8, ImageSource, Rectangle, Texture, type TextureSource, type WebGLRenderer } from 'pixi.js'
import type { Frame } from '../frames'
import type { Sheet } from '../Skin'

/** A change of a sheet's colours that a tint can't express. */
export type Shade = 'plain' | 'gray' | 'bright'

/** A sheet on the graphics card, with the textures of frames that were drawn from it. */
export interface SheetTexture {
  readonly source: TextureSource
  readonly frames: Map<Frame, Texture>
  /** Textures of stretched frames. The key combines the width and the height in whole pixels. */
  readonly sized: Map<Frame, Map<number, Texture>>
}

const copies = new WeakMap<Sheet, Partial<Record<Shade, SheetTexture>>>()

/**
 * A placeholder for images that are only on the graphics card. With an image that is smaller than the texture, Pixi
 * reserves the texture in its full size and leaves the rest of it transparent.
 */
const PLACEHOLDER = document.createElement('canvas')
PLACEHOLDER.width = PLACEHOLDER.height = 1

/** The texture of a sheet in a shade, made on first use. */
export function copyOf(sheet: Sheet, shade: Shade): SheetTexture {
  let shades = copies.get(sheet)
  if (!shades) {
    shades = {}
    copies.set(sheet, shades)
    sheet.own?.(() => freeTextures(sheet))
  }
  shades[shade] ??= {
    source: shade === 'plain' ? makePlain(sheet) : makeShaded(sheet, shade),
    frames: new Map(),
    sized: new Map(),
  }
  return shades[shade]
}

/** A sheet that doesn't keep its full image is transparent until `uploadSheet` is called. */
function makePlain(sheet: Sheet): TextureSource {
  const { width, height, image, ratio = 1 } = sheet
  if (!sheet.keepFullImage) return new ImageSource({ resource: image, resolution: ratio })
  const source = new ImageSource({ resource: PLACEHOLDER, width, height })
  // Pixi would free a texture that isn't drawn for a while, and couldn't restore it from the placeholder
  source.autoGarbageCollect = false
  return source
}

/** Sends a sheet's image to the graphics card. The full image must be loaded. */
export function uploadSheet(sheet: Sheet, { texture }: WebGLRenderer): void {
  const { source } = copyOf(sheet, 'plain')
  if (sheet.keepFullImage) {
    source.resource = sheet.image
    source.resolution = sheet.ratio ?? 1
    source.update()
  }
  texture.initSource(source)
  if (sheet.keepFullImage) source.resource = PLACEHOLDER
}

/** Frees the textures of a frame that is no longer used. It is for texts, which are never stretched. */
export function removeFrame(sheet: Sheet, frame: Frame): void {
  for (const { frames } of Object.values(copies.get(sheet) ?? {})) {
    frames.get(frame)?.destroy()
    frames.delete(frame)
  }
}

function freeTextures(sheet: Sheet): void {
  for (const copy of Object.values(copies.get(sheet) ?? {})) copy.source.unload()
  copies.delete(sheet)
}

/**
 * Draws a grey or bright copy of a sheet. Such figures are rare, so this is cheaper than a shader that slows down all
 * others.
 */
function makeShaded(sheet: Sheet, shade: 'gray' | 'bright'): TextureSource {
  const { pixelWidth, pixelHeight, resolution } = copyOf(sheet, 'plain').source
  const canvas = document.createElement('canvas')
  canvas.width = pixelWidth
  canvas.height = pixelHeight
  paintShade(canvas, sheet, shade)
  const source = new ImageSource({ resource: canvas, resolution })
  // the smaller copy was painted for now, and is replaced once the full image is loaded
  if (sheet.keepFullImage && !sheet.isFull) {
    const end = sheet.keepFullImage(() => {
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
  // with the saturation of grey, which is 0, all colours turn grey
  if (shade === 'gray') cover('saturation', '#808080')
  else cover('lighter', '#3c3428')
  // the colours above also filled transparent areas: these are cleared again
  paint.globalCompositeOperation = 'destination-in'
  paint.drawImage(image, 0, 0, width, height)
}

/**
 * The texture of a frame. It includes the position relative to the figure's feet, so showing another frame is a single
 * assignment.
 */
export function textureOf({ source, frames }: SheetTexture, frame: Frame): Texture {
  let texture = frames.get(frame)
  if (!texture) {
    const { w, h, zoom = 1 } = frame
    texture = makeTexture(source, frame, w * zoom, h * zoom)
    frames.set(frame, texture)
  }
  return texture
}

/** The texture of a frame that is stretched to a size. All bars and tiles of the same size share it. */
export function sizedTextureOf(
  { source, sized }: SheetTexture,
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
    texture = makeTexture(source, frame, w, h)
    sizes.set(key, texture)
  }
  return texture
}

function makeTexture(source: TextureSource, frame: Frame, width: number, height: number): Texture {
  const { x, y, w, h, dx, dy } = frame
  return new Texture({
    source,
    frame: new Rectangle(x, y, w, h),
    trim: new Rectangle((dx * width) / w, (dy * height) / h, width, height),
    orig: new Rectangle(0, 0, width, height),
    ...(frame.flip ? { rotate: groupD8.MIRROR_HORIZONTAL } : {}),
  })
}
