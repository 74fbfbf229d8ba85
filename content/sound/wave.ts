// What every sound is made of: samples, noise, curves and filters. A filter is a function that takes one sample
// after the other.
import { random } from '../maps/random'

export const RATE = 44_100

export type Wave = Float32Array
export type Filter = (sample: number) => number

export const hertz = (pitch: number): number => 440 * 2 ** ((pitch - 69) / 12)
export const decibels = (db: number): number => 10 ** (db / 20)

/** A sound by its value at each moment, which is given in seconds. */
export function draw(seconds: number, value: (t: number) => number): Wave {
  const wave = new Float32Array(Math.ceil(seconds * RATE))
  for (let i = 0; i < wave.length; i++) wave[i] = value(i / RATE)
  return wave
}

const SWING = 2048

/** A tone by the loudness of its harmonics: takes the place within the swing, from 0 to 1. */
export function tone(harmonics: readonly number[]): (place: number) => number {
  const power = Math.hypot(...harmonics)
  const table = Float32Array.from({ length: SWING + 1 }, (_, i) =>
    harmonics.reduce((sum, loud, n) => sum + loud * Math.sin((2 * Math.PI * (n + 1) * i) / SWING + n), 0),
  )
  return place => {
    const at = Math.floor(place * SWING)
    const here = table[at] ?? 0
    return (here + (place * SWING - at) * ((table[at + 1] ?? 0) - here)) / power
  }
}

/** White noise from -1 to 1, the same for the same seed. */
export function noise(seed: number): () => number {
  const next = random(seed)
  return () => next() * 2 - 1
}

/** Several sounds at once, each from its own moment on. */
export function mix(...parts: [at: number, wave: Wave, gain?: number][]): Wave {
  const wave = new Float32Array(Math.max(...parts.map(([at, part]) => Math.round(at * RATE) + part.length)))
  for (const [at, part, gain = 1] of parts) {
    const from = Math.round(at * RATE)
    for (let i = 0; i < part.length; i++) wave[from + i] = (wave[from + i] ?? 0) + (part[i] ?? 0) * gain
  }
  return wave
}

export const through = (wave: Wave, ...filters: Filter[]): Wave =>
  wave.map(sample => filters.reduce((x, filter) => filter(x), sample))

// ---- curves ----

/** From 0 to 1 while t goes from a to b, without corners. */
export function rise(t: number, a: number, b: number): number {
  const x = Math.min(Math.max((t - a) / (b - a), 0), 1)
  return x * x * (3 - 2 * x)
}

/** Up within `attack` seconds, then down to a thousandth within `fall`. */
export const strike = (t: number, attack: number, fall: number): number =>
  t < 0 ? 0 : t < attack ? t / attack : 10 ** ((-3 * (t - attack)) / fall)

/** Up until `peak`, down until `end`. */
export const swell = (t: number, peak: number, end: number): number =>
  rise(t, 0, peak) * (1 - rise(t, peak, end))

// ---- filters ----

export function lowPass(hz: number): Filter {
  const a = 1 - Math.exp((-2 * Math.PI * hz) / RATE)
  let y = 0
  return x => (y += a * (x - y))
}

export function highPass(hz: number): Filter {
  const low = lowPass(hz)
  return x => x - low(x)
}

/** Lifts (or lowers) what is near a frequency. */
export function bell(hz: number, db: number, q = 1): Filter {
  const w = (2 * Math.PI * hz) / RATE
  const a = decibels(db / 2)
  const alpha = Math.sin(w) / (2 * q)
  const norm = 1 + alpha / a
  const b0 = (1 + alpha * a) / norm
  const b1 = (-2 * Math.cos(w)) / norm
  const b2 = (1 - alpha * a) / norm
  const a2 = (1 - alpha / a) / norm
  let [x1, x2, y1, y2] = [0, 0, 0, 0]
  return x => {
    const y = b0 * x + b1 * (x1 - y1) + b2 * x2 - a2 * y2
    x2 = x1
    x1 = x
    y2 = y1
    y1 = y
    return y
  }
}

/** Lets through what is near a frequency that may move while it sounds. */
export function band(q: number): (sample: number, hz: number) => number {
  let [low, mid] = [0, 0]
  return (x, hz) => {
    const g = Math.tan((Math.PI * Math.min(hz, RATE * 0.45)) / RATE)
    const high = (x - (g + 1 / q) * mid - low) / (1 + g * (g + 1 / q))
    const now = mid + g * high
    mid = now + g * high
    low += 2 * g * now
    return now / q
  }
}
