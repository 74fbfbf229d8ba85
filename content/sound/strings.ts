// Plucked strings: a short push travels along the string, back and forth, and loses a little on each way.
import { draw, hertz, lowPass, noise, RATE, rise, type Wave } from './wave'

export interface PluckedKind {
  /** Seconds until the A below the middle C has died away; lower strings sound longer. */
  ring: number
  /** The same for what is heard at 4000 Hz. */
  shine: number
  /** Where it is plucked, as a part of its length. */
  place: number
  /** How much of the nail is heard. */
  nail: number
  /** The harmonic from which on they grow weaker: low for a soft pick and a large belly. */
  round: number
}

export const zheng: PluckedKind = { ring: 6.5, shine: 1.3, place: 0.13, nail: 0.2, round: 4 }
export const pipa: PluckedKind = { ring: 2.2, shine: 0.6, place: 0.21, nail: 0.4, round: 4 }
export const ruan: PluckedKind = { ring: 3, shine: 0.35, place: 0.27, nail: 0.12, round: 2.2 }

interface Plucked {
  pitch: number
  /** From 0 to 1. */
  loud: number
  seconds: number
  /** Half tones that the left hand pulls the string up or down, by the time since the pluck. */
  bend?: (t: number) => number
  seed: number
}

export function pluck(kind: PluckedKind, note: Plucked): Wave {
  const { pitch, loud, seconds, seed, bend = () => 0 } = note
  const hz = hertz(pitch)
  const push = pushOf(kind, hz, loud, seed)
  const ring = kind.ring * Math.min((220 / hz) ** 0.45, 1.5)
  // strings swing up and down and to and fro: one way dies soon, the other goes on, a hair out of tune
  const soon = swing(push, hz * 1.0004, ring * 0.45, kind.shine * 0.7, bend, seconds)
  const long = swing(push, hz * 0.9997, ring, kind.shine, bend, seconds)
  const end = seconds - 0.06
  return soon.map((x, i) => (0.6 * x + 0.4 * (long[i] ?? 0)) * (1 - rise(i / RATE, end, seconds)))
}

/** The box under the strings answers each push with tones of its own. */
const box = draw(0.05, t => {
  if (t === 0) return 1
  return [105, 187, 268, 391, 544, 742, 1015, 1390, 1910, 2680].reduce(
    (sum, hz) => sum + 0.012 * Math.exp(-t * (110 + hz / 5)) * Math.sin(2 * Math.PI * hz * t),
    0,
  )
})

/** What the nail gives to the string. */
function pushOf(kind: PluckedKind, hz: number, loud: number, seed: number): Wave {
  const next = noise(seed)
  const period = RATE / hz
  // harder means brighter
  const soften = lowPass(350 + 2600 * loud ** 2 + hz)
  const pull = lowPass(kind.round * hz)
  const nail = draw(0.012, t =>
    pull(soften((t === 0 ? 3 : 0) + next() * kind.nail * Math.max(0, 1 - t / 0.003))),
  )
  const push = new Float32Array(nail.length + Math.round(period * kind.place) + box.length)
  // it runs both ways, and one of the two comes back turned over
  for (const [from, sign] of [[0, 1] as const, [Math.round(period * kind.place), -1] as const])
    nail.forEach((x, i) => {
      box.forEach((y, j) => {
        push[from + i + j] = (push[from + i + j] ?? 0) + sign * x * y
      })
    })
  // all strings are equally loud: what counts is how the turns of the push add up
  const turn = new Float32Array(Math.round(period))
  push.forEach((x, i) => {
    turn[i % turn.length] = (turn[i % turn.length] ?? 0) + x
  })
  const power = Math.hypot(...turn) / Math.sqrt(turn.length)
  return push.map(x => (x * loud) / power)
}

function swing(
  push: Wave,
  hz: number,
  ring: number,
  shine: number,
  bend: (t: number) => number,
  seconds: number,
): Wave {
  const wave = new Float32Array(Math.ceil(seconds * RATE))
  const line = new Float32Array(4096)
  const keep = 10 ** (-3 / (hz * ring))
  // a mean of two neighbours takes the high tones away sooner
  const loss = 1 - 10 ** ((-6 / hz) * (1 / Math.min(shine, ring) - 1 / ring))
  const q = Math.min(loss / (1 - Math.cos((2 * Math.PI * 4000) / RATE)), 0.49)
  const share = (1 - Math.sqrt(1 - 2 * q)) / 2
  let period = RATE / hz
  let before = 0
  for (let i = 0; i < wave.length; i++) {
    if (i % 16 === 0) period = RATE / (hz * 2 ** (bend(i / RATE) / 12)) - share
    const back = Math.floor(period)
    const d = period - back + 1
    const at = i - back + 1
    // between four samples lies the one that is meant
    const x0 = line[at & 4095] ?? 0
    const x1 = line[(at - 1) & 4095] ?? 0
    const x2 = line[(at - 2) & 4095] ?? 0
    const x3 = line[(at - 3) & 4095] ?? 0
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
