import type { Sheet } from './Skin'

/** The mask has one value for every fourth pixel in each direction, which is enough for touches. */
const STEP = 4

/** Pixels with at most this opacity, of 255, count as transparent. */
const MAX_CLEAR = 32

/** The opacity of a sheet's pixels, row by row. */
interface Mask {
  width: number
  alpha: Uint8Array
}

const masks = new WeakMap<Sheet, Mask | null>()

function makeMask(sheet: Sheet): Mask | null {
  if (typeof document === 'undefined') return null
  const canvas = document.createElement('canvas')
  canvas.width = Math.ceil(sheet.width / STEP)
  canvas.height = Math.ceil(sheet.height / STEP)
  const paint = canvas.getContext('2d', { willReadFrequently: true })
  if (!paint) return null
  paint.drawImage(sheet.image, 0, 0, sheet.width / STEP, sheet.height / STEP)
  const { data } = paint.getImageData(0, 0, canvas.width, canvas.height)
  return {
    width: canvas.width,
    alpha: Uint8Array.from({ length: data.length / 4 }, (_, i) => data[i * 4 + 3] ?? 0),
  }
}

/** Whether a sheet is opaque at a point, for hit tests. Without a browser, every point is. */
export function isSolid(sheet: Sheet, x: number, y: number): boolean {
  let mask = masks.get(sheet)
  if (mask === undefined) {
    mask = makeMask(sheet)
    masks.set(sheet, mask)
  }
  if (!mask) return true
  return (mask.alpha[Math.floor(y / STEP) * mask.width + Math.floor(x / STEP)] ?? 0) > MAX_CLEAR
}
