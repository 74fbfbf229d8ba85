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
/** The sounds by the names of their files. */
export type Effects = Record<string, Effect>

/** A frequency on its way through these ones; `part` is how much of the time has passed, from 0 to 1. */
const path = (frequencies: number[], part: number): number => {
  const position = Math.min(Math.max(part, 0), 0.9999) * (frequencies.length - 1)
  const from = frequencies[Math.floor(position)] ?? 0
  const to = frequencies[Math.floor(position) + 1] ?? from
  // by ratio, since ears hear equal ratios as equal steps
  return from * (to / from) ** (position % 1)
}

/**
 * The whoosh of a quick move through the air. Its pitch goes through the frequencies `hz`. It is loudest at `peak`, a
 * part of its time from 0 to 1. The higher `q`, the more it whistles.
 */
export function whoosh(seconds: number, hz: number[], { peak = 0.4, q = 1.3, seed = 1 } = {}): Wave {
  const next = noise(seed)
  const [air, edge] = [band(q), band(q)]
  return draw(seconds, t => {
    const part = t / seconds
    const pitch = path(hz, part)
    return edge(air(next(), pitch), pitch) * swell(part, peak, 1) * 4
  })
}

/**
 * A tone that slides through the frequencies `hz`. `harmonics` are the loudness of its harmonics: the more, the
 * harsher. It is loudest at `peak`, a part of its time from 0 to 1.
 */
export function glide(seconds: number, hz: number[], harmonics: number[], peak = 0.1): Wave {
  const voice = tone(harmonics)
  let phase = 0
  return draw(seconds, t => {
    phase = (phase + path(hz, t / seconds) / RATE) % 1
    return voice(phase) * swell(t / seconds, peak, 1)
  })
}

/** The thump of something heavy, which dies away in `fall` seconds; `dust` is how much noise it makes. */
export function thump(hz: number, fall: number, { dust = 0.5, seed = 1 } = {}): Wave {
  const next = noise(seed)
  const soft = lowPass(900)
  let phase = 0
  return draw(fall * 1.1, t => {
    // the pitch starts high and falls to `hz`
    phase += (hz * (1 + 1.2 * Math.exp(-t * 45))) / RATE
    // small speakers can only play the second tone
    const body =
      Math.sin(2 * Math.PI * phase) * strike(t, 0.002, fall) +
      0.5 * Math.sin(2 * Math.PI * 2.6 * phase) * strike(t, 0.002, fall * 0.45)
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
/** The ring of a steel blade, `ring` seconds long. */
export const blade = (hz: number, ring: number): Wave =>
  struck(
    hz,
    steel.map(([ratio, loud, fall]) => [ratio, loud, fall * ring]),
    ring,
    0.001,
  )

/** Crackles of a fire for each second. */
const CRACKLES = 34

/** Fire: a low roar with high crackles. It is loudest at `peak`, a part of its time from 0 to 1. */
export function fire(seconds: number, seed: number, peak = 0.15): Wave {
  const next = noise(seed)
  const chance = random(seed + 9)
  const roar = band(0.8)
  const snap = band(3)
  let spark = 0
  let pitch = 2000
  return draw(seconds, t => {
    if (chance() < CRACKLES / RATE) {
      spark = 0.5 + chance()
      pitch = 1200 + 2600 * chance()
    }
    // a crackle is over within a few hundredths of a second
    spark *= 0.9965
    const flicker = 0.8 + 0.2 * Math.sin(t * 61 + 3 * Math.sin(t * 23))
    const x = next()
    return (roar(x, 420) * 3.2 * flicker + snap(x * spark, pitch) * 1.6) * swell(t / seconds, peak, 1)
  })
}

/** Cracks of lightning for each second, at its start. Then they become fewer. */
const CRACKS = 260

/** Lightning: many cracks within an instant. `bright` is the frequency above which it is damped. */
export function bolt(seconds: number, seed: number, bright = 3200): Wave {
  const next = noise(seed)
  const chance = random(seed + 5)
  const air = lowPass(bright)
  const thin = highPass(180)
  let crack = 1
  return draw(seconds, t => {
    if (chance() < (CRACKS * Math.exp(-t * 5)) / RATE) crack = 0.4 + 0.6 * chance()
    // a crack is over within a few hundredths of a second
    crack *= 0.9982
    return thin(air(next() * crack)) * 3 * strike(t, 0.001, seconds) * (1 - rise(t, seconds * 0.8, seconds))
  })
}

/** Small bells of these MIDI pitches, `apart` seconds after each other. Each rings for `ring` seconds. */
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
      // some are struck harder than others
      0.75 + 0.125 * (index % 3),
    ]),
  )
}

/** Splinters of ice or sparks of light, at random moments. Their pitches lie between the two frequencies. */
export function splinters(
  count: number,
  seconds: number,
  hz: [low: number, high: number],
  seed: number,
): Wave {
  const chance = random(seed)
  return mix(
    ...Array.from({ length: count }, (): [number, Wave, number] => {
      // most of them soon, and the later, the softer
      const start = seconds * chance() ** 1.6
      const pitch = path(hz, chance())
      const tones: Tones = [
        [1, 1, 0.16],
        [2.7, 0.4, 0.07],
      ]
      const loud = (0.4 + 0.6 * chance()) * (1 - (0.7 * start) / seconds)
      return [start, struck(pitch, tones, 0.18, 0.001), loud]
    }),
  )
}

/** The same sound in a room: `echo` is how loud the echo is, `ring` how many seconds it lasts. */
export function roomy(wave: Wave, { echo, ring }: { echo: number; ring: number }): Wave {
  const room = hall(ring, 4200)
  const thin = highPass(180)
  // a sample of silence makes a short sound longer, so that one hears its echo
  const long = mix([0, wave], [ring * 0.7, new Float32Array(1)])
  const end = long.length / RATE
  return long.map((x, i) => {
    const [left, right] = room(thin(x))
    return (x + (left + right) * 0.5 * echo) * (1 - rise(i / RATE, end - 0.15, end))
  })
}

/** The same sound without its frequencies above `hz`. */
export const soften = (wave: Wave, hz: number): Wave => through(wave, lowPass(hz))
