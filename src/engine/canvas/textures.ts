import { groupD8, ImageSource, Rectangle, Texture, type TextureSource } from 'pixi.js'
import type { Frame } from '../frames'
import type { Sheet } from '../Skin'

/** How the colours of a whole sheet can be changed beyond what a tint does. */
export type Shade = 'plain' | 'gray' | 'bright'

/** A sheet on the graphics card, with the frames that have been drawn from it. */
interface Copy {
  source: TextureSource
  frames: WeakMap<Frame, Texture>
}

const copies = new WeakMap<Sheet, Partial<Record<Shade, Copy>>>()
const wholes = new WeakMap<Sheet, Frame>()

/** The frame of a picture that is shown whole, with its middle on the node. */
export function wholeOf(sheet: Sheet): Frame {
  let whole = wholes.get(sheet)
  if (!whole) {
    const { width: w, height: h } = sheet
    whole = { x: 0, y: 0, w, h, dx: -w / 2, dy: -h / 2 }
    wholes.set(sheet, whole)
  }
  return whole
}

/** Puts a source of the caller's making in the place of the sheet's own image. */
export function lend(sheet: Sheet, source: TextureSource): void {
  copies.set(sheet, { plain: { source, frames: new WeakMap() } })
}

function copyOf(sheet: Sheet, shade: Shade): Copy {
  let shades = copies.get(sheet)
  if (!shades) {
    shades = {}
    copies.set(sheet, shades)
    sheet.own?.(() => drop(sheet))
  }
  shades[shade] ??= {
    source: new ImageSource({ resource: shade === 'plain' ? sheet.image : shaded(sheet, shade) }),
    frames: new WeakMap(),
  }
  return shades[shade]
}

function drop(sheet: Sheet): void {
  for (const copy of Object.values(copies.get(sheet) ?? {})) copy.source.unload()
  copies.delete(sheet)
}

/** Grey and bright figures are rare: a copy of their sheet costs less than a shader that all would pay for. */
function shaded(sheet: Sheet, shade: 'gray' | 'bright'): HTMLCanvasElement {
  const canvas = document.createElement('canvas')
  canvas.width = sheet.width
  canvas.height = sheet.height
  const paint = canvas.getContext('2d')
  if (!paint) return canvas
  const cover = (mode: GlobalCompositeOperation, color: string): void => {
    paint.globalCompositeOperation = mode
    paint.fillStyle = color
    paint.fillRect(0, 0, canvas.width, canvas.height)
  }
  paint.drawImage(sheet.image, 0, 0)
  if (shade === 'gray') cover('saturation', '#808080')
  else cover('lighter', '#3c3428')
  // the colours above also filled what was clear
  paint.globalCompositeOperation = 'destination-in'
  paint.drawImage(sheet.image, 0, 0)
  return canvas
}

/**
 * A frame as a texture that already knows where it stands from the figure's feet, so that showing another frame
 * is one assignment. With a size it is stretched to it.
 */
export function textureOf(sheet: Sheet, frame: Frame, shade: Shade): Texture {
  const { source, frames } = copyOf(sheet, shade)
  let texture = frames.get(frame)
  if (!texture) {
    texture = cut(source, frame)
    frames.set(frame, texture)
  }
  return texture
}

export function cut(source: TextureSource, frame: Frame, width = frame.w, height = frame.h): Texture {
  const trim = new Rectangle()
  stretch(trim, frame, width, height)
  return new Texture({
    source,
    frame: new Rectangle(frame.x, frame.y, frame.w, frame.h),
    trim,
    orig: new Rectangle(0, 0, width, height),
    ...(frame.flip ? { rotate: groupD8.MIRROR_HORIZONTAL } : {}),
  })
}

/** Where a frame drawn in another size stands. */
export function stretch(place: Rectangle, frame: Frame, width: number, height: number): void {
  place.x = (frame.dx * width) / frame.w
  place.y = (frame.dy * height) / frame.h
  place.width = width
  place.height = height
}
