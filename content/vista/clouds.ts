import { random } from '../maps/random'

/** Value noise that repeats after `period` steps. */
function noise(seed: number, period: number): (x: number, y: number) => number {
  const r = random(seed)
  const values = Float32Array.from({ length: period * period }, r)
  const at = (x: number, y: number) => values[(y % period) * period + (x % period)] ?? 0
  return (x, y) => {
    const [i, j] = [Math.floor(x), Math.floor(y)]
    const [u, v] = [x - i, y - j].map(t => t * t * (3 - 2 * t)) as [number, number]
    const top = at(i, j) * (1 - u) + at(i + 1, j) * u
    return top * (1 - v) + (at(i, j + 1) * (1 - u) + at(i + 1, j + 1) * u) * v
  }
}

/** A band of loose clouds, lit from above, whose left end fits its right. */
export function clouds(ink: CanvasRenderingContext2D): void {
  const { width, height } = ink.canvas
  const octaves = [4, 8, 16, 32, 64].map((period, i) => ({
    period,
    f: noise(i + 3, period),
    share: 0.5 ** (i + 0.7),
  }))
  const density = (x: number, y: number): number =>
    octaves.reduce((sum, { period, f, share }) => {
      const k = period / width
      return sum + share * f(x * k, y * k * 1.8)
    }, 0)
  const image = ink.createImageData(width, height)
  for (let y = 0; y < height; y++) {
    // thin towards the upper and the lower edge
    const band = Math.sin((Math.PI * (y + 0.5)) / height) ** 0.6
    for (let x = 0; x < width; x++) {
      const d = density(x, y)
      const thick = Math.min(1, Math.max(0, (d * (0.55 + 0.45 * band) - 0.5) * 3.4))
      const lit = Math.min(1, Math.max(0, 0.75 + (d - density((x + 10) % width, y + 14)) * 5))
      const to = (y * width + x) * 4
      image.data[to] = 196 + 59 * lit
      image.data[to + 1] = 205 + 46 * lit
      image.data[to + 2] = 222 + 24 * lit
      image.data[to + 3] = 235 * thick * band
    }
  }
  ink.putImageData(image, 0, 0)
}
