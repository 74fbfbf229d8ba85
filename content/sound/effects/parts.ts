// Building blocks of the short sounds.
import { random } from '../../maps/random'
import { struck, type Tones } from '../beats'
import { hall } from '../hall'
import {
  band,
  draw,
  hertz,
  highPass,
  lowPass,
  mix,
  noise,
  RATE,
  rise,
  strike,
  swell,
  through,
  tone,
  type Wave,
} from '../wave'

/**
 * A sound, with the loudness of its loudest moment in decibels. Music is at about -22; frequent sounds must be softer.
 */
type Effect = [level: number, make: () => Wave]
export type Effects = Record<string, Effect>

/** A value on its way through these points; `part` is how much of the time has passed, from 0 to 1. */
const path = (points: number[], part: number): number => {
  const place = Math.min(Math.max(part, 0), 0.9999) * (points.length - 1)
  const from = points[Math.floor(place)] ?? 0
  const to = points[Math.floor(place) + 1] ?? from
  return from * (to / from) ** (place % 1)
}

/**
 * The whoosh of a quick move through the air. Its pitch goes through these frequencies, and it is loudest at `peak`.
 */
export function whoosh(seconds: number, hz: number[], { peak = 0.4, q = 1.3, seed = 1 } = {}): Wave {
  const next = noise(seed)
  const [air, edge] = [band(q), band(q)]
  return draw(seconds, t => {
    const part = t / seconds
    const now = path(hz, part)
    return edge(air(next(), now), now) * swell(part, peak, 1) * 4
  })
}

/** A tone that slides through these frequencies. */
export function glide(seconds: number, hz: number[], harmonics: number[], peak = 0.1): Wave {
  const voice = tone(harmonics)
  let place = 0
  return draw(seconds, t => {
    place = (place + path(hz, t / seconds) / RATE) % 1
    return voice(place) * swell(t / seconds, peak, 1)
  })
}

/** The thump of something heavy; `dust` is how much noise it makes. */
export function thump(hz: number, fall: number, { dust = 0.5, seed = 1 } = {}): Wave {
  const next = noise(seed)
  const soft = lowPass(900)
  let place = 0
  return draw(fall * 1.1, t => {
    place += (hz * (1 + 1.2 * Math.exp(-t * 45))) / RATE
    // small speakers have only the second tone
    const body =
      Math.sin(2 * Math.PI * place) * strike(t, 0.002, fall) +
      0.5 * Math.sin(2 * Math.PI * 2.6 * place) * strike(t, 0.002, fall * 0.45)
    return (body + dust * 2 * soft(next()) * strike(t, 0.001, fall * 0.6)) * (1 - rise(t, fall, fall * 1.1))
  })
}

const steel: Tones = [
  [1, 1, 1],
  [1.48, 0.6, 0.8],
  [2.21, 0.5, 0.6],
  [2.93, 0.3, 0.4],
  [4.1, 0.2, 0.25],
]
/** The ring of a steel blade. */
export const blade = (hz: number, ring: number): Wave =>
  struck(
    hz,
    steel.map(([ratio, loud, fall]) => [ratio, loud, fall * ring]),
    ring,
    0.001,
  )

/** Fire: a low roar with high crackles. */
export function fire(seconds: number, seed: number, peak = 0.15): Wave {
  const next = noise(seed)
  const chance = random(seed + 9)
  const roar = band(0.8)
  const snap = band(3)
  let spark = 0
  let pitch = 2000
  return draw(seconds, t => {
    if (chance() < 34 / RATE) {
      spark = 0.5 + chance()
      pitch = 1200 + 2600 * chance()
    }
    spark *= 0.9965
    const flicker = 0.8 + 0.2 * Math.sin(t * 61 + 3 * Math.sin(t * 23))
    const x = next()
    return (roar(x, 420) * 3.2 * flicker + snap(x * spark, pitch) * 1.6) * swell(t / seconds, peak, 1)
  })
}

/** Lightning: many cracks within an instant. */
export function bolt(seconds: number, seed: number, bright = 3200): Wave {
  const next = noise(seed)
  const chance = random(seed + 5)
  const air = lowPass(bright)
  const thin = highPass(180)
  let tear = 1
  return draw(seconds, t => {
    if (chance() < (260 * Math.exp(-t * 5)) / RATE) tear = 0.4 + 0.6 * chance()
    tear *= 0.9982
    return thin(air(next() * tear)) * 3 * strike(t, 0.001, seconds) * (1 - rise(t, seconds * 0.8, seconds))
  })
}

/** Small bells, `apart` seconds after each other. */
export function bells(pitches: number[], apart: number, ring = 0.9): Wave {
  return mix(
    ...pitches.map((pitch, index): [number, Wave, number] => [
      index * apart,
      struck(
        hertz(pitch),
        [
          [1, 1, ring],
          [2.01, 0.3, ring * 0.5],
          [2.76, 0.18, ring * 0.35],
          [5.4, 0.06, ring * 0.15],
        ],
        ring,
        0.003,
      ),
      0.75 + 0.25 * ((index * 7) % 3) * 0.5,
    ]),
  )
}

/** Splinters of ice or sparks of light, at random moments. */
export function splinters(count: number, seconds: number, hz: [number, number], seed: number): Wave {
  const chance = random(seed)
  return mix(
    ...Array.from({ length: count }, (): [number, Wave, number] => {
      const at = seconds * chance() ** 1.6
      const pitch = hz[0] * (hz[1] / hz[0]) ** chance()
      const tones: Tones = [
        [1, 1, 0.16],
        [2.7, 0.4, 0.07],
      ]
      return [at, struck(pitch, tones, 0.18, 0.001), (0.4 + 0.6 * chance()) * (1 - (0.7 * at) / seconds)]
    }),
  )
}

/** The same sound in a room, with echo: `wet` is how loud that is, `ring` how many seconds it lasts. */
export function roomy(wave: Wave, wet: number, ring: number): Wave {
  const room = hall(ring, 4200)
  const thin = highPass(180)
  const long = mix([0, wave], [ring * 0.7, new Float32Array(wave.length ? 1 : 0)])
  const end = long.length / RATE
  return long.map((x, i) => {
    const [left, right] = room(thin(x))
    return (x + (left + right) * 0.5 * wet) * (1 - rise(i / RATE, end - 0.15, end))
  })
}

/** The same sound without its frequencies above `hz`. */
export const soften = (wave: Wave, hz: number): Wave => through(wave, lowPass(hz))
