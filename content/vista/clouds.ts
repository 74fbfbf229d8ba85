// The clouds that drift over the login screens.
import { random } from '../maps/random'

/** Smooth noise that repeats after `period` steps. */
function noise(seed: number, period: number): (x: number, y: number) => number {
  const values = Float32Array.from({ length: period * period }, random(seed))
  const valueAt = (x: number, y: number) => values[(y % period) * period + (x % period)] ?? 0
  return (x, y) => {
    const [i, j] = [Math.floor(x), Math.floor(y)]
    const [u, v] = [x - i, y - j].map(t => t * t * (3 - 2 * t)) as [number, number]
    const top = valueAt(i, j) * (1 - u) + valueAt(i + 1, j) * u
    return top * (1 - v) + (valueAt(i, j + 1) * (1 - u) + valueAt(i + 1, j + 1) * u) * v
  }
}

/** Paints a band of loose clouds, lit from above. Its left and right ends fit together, so that it can be repeated. */
export function clouds(ink: CanvasRenderingContext2D): void {
  const { width, height } = ink.canvas
  const octaves = [4, 8, 16, 32, 64].map((period, i) => ({
    period,
    noiseAt: noise(i + 3, period),
    share: 0.5 ** (i + 0.7),
  }))
  const density = (x: number, y: number): number =>
    octaves.reduce((sum, { period, noiseAt, share }) => {
      const scale = period / width
      return sum + share * noiseAt(x * scale, y * scale * 1.8)
    }, 0)
  const image = ink.createImageData(width, height)
  for (let y = 0; y < height; y++) {
    // thin towards the upper and the lower edge
    const band = Math.sin((Math.PI * (y + 0.5)) / height) ** 0.6
    for (let x = 0; x < width; x++) {
      const here = density(x, y)
      const thick = Math.min(1, Math.max(0, (here * (0.55 + 0.45 * band) - 0.5) * 3.4))
      // a relief: brighter where the cloud becomes thinner towards the lower right
      const lit = Math.min(1, Math.max(0, 0.75 + (here - density((x + 10) % width, y + 14)) * 5))
      const pixel = (y * width + x) * 4
      image.data[pixel] = 196 + 59 * lit
      image.data[pixel + 1] = 205 + 46 * lit
      image.data[pixel + 2] = 222 + 24 * lit
      image.data[pixel + 3] = 235 * thick * band
    }
  }
  ink.putImageData(image, 0, 0)
}
