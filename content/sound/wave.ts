// The basics of all sounds: samples, noise, curves and filters. A filter is a function that is called with one sample
// after the other.
import { random } from '../maps/random'

/** Samples for each second. */
export const RATE = 44_100

/** The samples of a sound. */
export type Wave = Float32Array
/** Takes the samples of a sound one after the other, and returns each as it is after the filter. */
export type Filter = (sample: number) => number

/** The frequency of a MIDI pitch. */
export const hertz = (pitch: number): number => 440 * 2 ** ((pitch - 69) / 12)
/** The factor by which a change in decibels changes a sample. */
export const decibels = (db: number): number => 10 ** (db / 20)

/** A sound from a function that gives its value at each moment, in seconds. */
export function draw(seconds: number, value: (t: number) => number): Wave {
  const wave = new Float32Array(Math.ceil(seconds * RATE))
  for (let i = 0; i < wave.length; i++) wave[i] = value(i / RATE)
  return wave
}

/** Values in the table of one period. */
const PERIOD = 2048

/**
 * A periodic tone from the loudness of its harmonics. The result gives its value at a phase, the part of the period
 * that has passed, from 0 to 1.
 */
export function tone(harmonics: readonly number[]): (phase: number) => number {
  // `+ n` starts each harmonic at another angle: otherwise they would all add up to one sharp peak
  const table = Float32Array.from({ length: PERIOD + 1 }, (_, i) =>
    harmonics.reduce((sum, loud, n) => sum + loud * Math.sin((2 * Math.PI * (n + 1) * i) / PERIOD + n), 0),
  )
  // makes all tones equally loud, whatever harmonics they have
  const level = Math.hypot(...harmonics)
  return phase => {
    const index = Math.floor(phase * PERIOD)
    const value = table[index] ?? 0
    const next = table[index + 1] ?? 0
    return (value + (phase * PERIOD - index) * (next - value)) / level
  }
}

/** White noise from -1 to 1, the same for the same seed. */
export function noise(seed: number): () => number {
  const next = random(seed)
  return () => next() * 2 - 1
}

/** Several sounds in one, each with the second at which it starts. */
export function mix(...parts: [start: number, wave: Wave, gain?: number][]): Wave {
  const ends = parts.map(([start, part]) => Math.round(start * RATE) + part.length)
  const wave = new Float32Array(Math.max(...ends))
  for (const [start, part, gain = 1] of parts) {
    const first = Math.round(start * RATE)
    for (let i = 0; i < part.length; i++) wave[first + i] = (wave[first + i] ?? 0) + (part[i] ?? 0) * gain
  }
  return wave
}

/** A sound after all these filters. */
export const through = (wave: Wave, ...filters: Filter[]): Wave =>
  wave.map(sample => filters.reduce((x, filter) => filter(x), sample))

// ---- curves ----

/** The curve `smoothstep`: from 0 to 1 while t goes from a to b. */
export function rise(t: number, a: number, b: number): number {
  const x = Math.min(Math.max((t - a) / (b - a), 0), 1)
  return x * x * (3 - 2 * x)
}

/** The loudness of a stroke: it rises within `attack` seconds, then falls to a thousandth within `fall` seconds. */
export function strike(t: number, attack: number, fall: number): number {
  if (t < 0) return 0
  return t < attack ? t / attack : 10 ** ((-3 * (t - attack)) / fall)
}

/** The loudness of a swell: it rises from t = 0 until `peak`, and falls until `end`. */
export const swell = (t: number, peak: number, end: number): number =>
  rise(t, 0, peak) * (1 - rise(t, peak, end))

// ---- filters ----

/** Damps all frequencies above this one (a one-pole low-pass filter). */
export function lowPass(hz: number): Filter {
  const a = 1 - Math.exp((-2 * Math.PI * hz) / RATE)
  let y = 0
  return x => (y += a * (x - y))
}

/** Damps all frequencies below this one. */
export function highPass(hz: number): Filter {
  const low = lowPass(hz)
  return x => x - low(x)
}

/**
 * Makes the frequencies around `hz` louder or softer, by `db` decibels. The higher `q`, the narrower the band. This is
 * the peaking filter of the "Audio EQ Cookbook", whose names the variables have.
 */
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
  // the formula's `a1` is missing, since it equals `b1`
  return x => {
    const y = b0 * x + b1 * (x1 - y1) + b2 * x2 - a2 * y2
    x2 = x1
    x1 = x
    y2 = y1
    y1 = y
    return y
  }
}

/**
 * A band-pass filter whose frequency may change with each sample: a state variable filter, which keeps two sums, `low`
 * and `mid`. The higher `q`, the narrower the band.
 */
export function band(q: number): (sample: number, hz: number) => number {
  let [low, mid] = [0, 0]
  return (x, hz) => {
    // the tangent grows without limit towards half the sample rate
    const g = Math.tan((Math.PI * Math.min(hz, RATE * 0.45)) / RATE)
    const high = (x - (g + 1 / q) * mid - low) / (1 + g * (g + 1 / q))
    const now = mid + g * high
    mid = now + g * high
    low += 2 * g * now
    return now / q
  }
}
