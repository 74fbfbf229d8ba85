import type { Sheet } from './Skin'

/** Touches need no more than every fourth pixel. */
const STEP = 4

interface Mask {
  width: number
  alpha: Uint8Array
}

const masks = new WeakMap<Sheet, Mask | null>()

function read(sheet: Sheet): Mask | null {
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

/** Whether a sheet shows something at a point. Without a screen everything is solid. */
export function isSolid(sheet: Sheet, x: number, y: number): boolean {
  let mask = masks.get(sheet)
  if (mask === undefined) {
    mask = read(sheet)
    masks.set(sheet, mask)
  }
  if (!mask) return true
  return (mask.alpha[Math.floor(y / STEP) * mask.width + Math.floor(x / STEP)] ?? 0) > 32
}
