// Plucked strings (Karplus-Strong synthesis). The push of the nail travels along the string, back and forth, and loses
// a little on each way.
import { draw, hertz, lowPass, noise, RATE, rise, type Wave } from './wave'

export interface PluckedKind {
  /** Seconds until a string tuned to 220 Hz has died away; lower ones sound longer. */
  ring: number
  /** Seconds until its high harmonics, around 4000 Hz, have died away. */
  shine: number
  /** Where the string is plucked, as a part of its length. */
  pluckedAt: number
  /** How loud the noise of the nail is. */
  nail: number
  /** The harmonic from which on all higher ones are weaker: the lower, the softer the sound. */
  round: number
}

/** The table zither (古筝), with bright strings that ring for long. */
export const zheng: PluckedKind = { ring: 6.5, shine: 1.3, pluckedAt: 0.13, nail: 0.2, round: 4 }
/** The lute (琵琶), with short sharp tones. */
export const pipa: PluckedKind = { ring: 2.2, shine: 0.6, pluckedAt: 0.21, nail: 0.4, round: 4 }
/** The round lute (阮), with dark soft tones, often the bass. */
export const ruan: PluckedKind = { ring: 3, shine: 0.35, pluckedAt: 0.27, nail: 0.12, round: 2.2 }

interface Plucked {
  /** The MIDI pitch. */
  pitch: number
  /** Loudness, from 0 to 1. */
  loud: number
  seconds: number
  /** Semitones by which the left hand bends the tone, at a time since the pluck. */
  bend?: (t: number) => number
  /** Seed of the nail's noise. */
  seed: number
}

/** The sound of one plucked note. */
export function pluck(kind: PluckedKind, note: Plucked): Wave {
  const { pitch, loud, seconds, seed, bend = () => 0 } = note
  const hz = hertz(pitch)
  const push = pushOf(kind, hz, loud, seed)
  const ring = kind.ring * Math.min((220 / hz) ** 0.45, 1.5)
  // a string swings in two directions: one dies away soon, the other goes on, slightly out of tune
  const short = vibrate(push, { hz: hz * 1.0004, ring: ring * 0.45, shine: kind.shine * 0.7, bend, seconds })
  const long = vibrate(push, { hz: hz * 0.9997, ring, shine: kind.shine, bend, seconds })
  const end = seconds - 0.06
  return short.map((x, i) => (0.6 * x + 0.4 * (long[i] ?? 0)) * (1 - rise(i / RATE, end, seconds)))
}

/** How the wooden body of the instrument resonates after a push. */
const body = draw(0.05, t => {
  if (t === 0) return 1
  return [105, 187, 268, 391, 544, 742, 1015, 1390, 1910, 2680].reduce(
    (sum, hz) => sum + 0.012 * Math.exp(-t * (110 + hz / 5)) * Math.sin(2 * Math.PI * hz * t),
    0,
  )
})

/** The push that the nail gives to the string. */
function pushOf(kind: PluckedKind, hz: number, loud: number, seed: number): Wave {
  const next = noise(seed)
  const period = RATE / hz
  // a harder push sounds brighter
  const soften = lowPass(350 + 2600 * loud ** 2 + hz)
  const pull = lowPass(kind.round * hz)
  const nail = draw(0.012, t =>
    pull(soften((t === 0 ? 3 : 0) + next() * kind.nail * Math.max(0, 1 - t / 0.003))),
  )
  // the push runs in both directions, and one of the two returns later, and inverted
  const delay = Math.round(period * kind.pluckedAt)
  const push = new Float32Array(nail.length + delay + body.length)
  for (const [start, sign] of [[0, 1] as const, [delay, -1] as const])
    nail.forEach((x, i) => {
      body.forEach((y, j) => {
        push[start + i + j] = (push[start + i + j] ?? 0) + sign * x * y
      })
    })
  // all strings are made equally loud, by the sum of all periods of the push
  const turn = new Float32Array(Math.round(period))
  push.forEach((x, i) => {
    turn[i % turn.length] = (turn[i % turn.length] ?? 0) + x
  })
  const power = Math.hypot(...turn) / Math.sqrt(turn.length)
  return push.map(x => (x * loud) / power)
}

interface Vibration {
  hz: number
  /** Seconds until the string has died away, and until its high harmonics have. */
  ring: number
  shine: number
  bend: (t: number) => number
  /** Seconds that are recorded. */
  seconds: number
}

/** The string itself: a delay line as long as one period, with some loss on each round. */
function vibrate(push: Wave, { hz, ring, shine, bend, seconds }: Vibration): Wave {
  const wave = new Float32Array(Math.ceil(seconds * RATE))
  // its length is a power of two, so that `& 4095` keeps an index inside
  const line = new Float32Array(4096)
  // what is left after one round, so that a thousandth is left after `ring` seconds
  const keep = 10 ** (-3 / (hz * ring))
  // Each value is mixed with the one before it, which takes the high tones away sooner: `share` is how much of that one
  // makes tones of 4000 Hz die away after `shine` seconds. `loss` is the part of their power that each round has to
  // take, and the mixture takes 2 * share * (1 - share) * (1 - cos), so this is solved for `share`.
  const loss = 1 - 10 ** ((-6 / hz) * (1 / Math.min(shine, ring) - 1 / ring))
  const q = Math.min(loss / (1 - Math.cos((2 * Math.PI * 4000) / RATE)), 0.49)
  const share = (1 - Math.sqrt(1 - 2 * q)) / 2
  let period = RATE / hz
  let before = 0
  for (let i = 0; i < wave.length; i++) {
    // the hand bends the string slowly, so every 16th sample is enough
    if (i % 16 === 0) period = RATE / (hz * 2 ** (bend(i / RATE) / 12)) - share
    const samples = Math.floor(period)
    const d = period - samples + 1
    const index = i - samples + 1
    // the period isn't a whole number of samples, so the value is interpolated from four of them (Lagrange)
    const x0 = line[index & 4095] ?? 0
    const x1 = line[(index - 1) & 4095] ?? 0
    const x2 = line[(index - 2) & 4095] ?? 0
    const x3 = line[(index - 3) & 4095] ?? 0
    const now =
      (-x0 * (d - 1) * (d - 2) * (d - 3)) / 6 +
      (x1 * d * (d - 2) * (d - 3)) / 2 -
      (x2 * d * (d - 1) * (d - 3)) / 2 +
      (x3 * d * (d - 1) * (d - 2)) / 6
    const y = keep * ((1 - share) * now + share * before) + (push[i] ?? 0)
    before = now
    line[i & 4095] = y
    wave[i] = y
  }
  return wave
}
