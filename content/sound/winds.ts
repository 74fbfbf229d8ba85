// Instruments that hold their tones: flutes, the horn and the two-stringed fiddle. A whole phrase is one breath or one
// stroke of the bow, so its tones flow into each other.
import { band, bell, hertz, highPass, noise, RATE, rise, tone, type Wave } from './wave'

export interface VoiceKind {
  /** Loudness of the first harmonics when played softly, and when played loudly. */
  soft: number[]
  full: number[]
  /** Loudness of the noise of breath or bow. */
  air: number
  /** Seconds until the first tone is at its full loudness, and to glide from one tone to the next. */
  attack: number
  glide: number
  /** The vibrato of long tones: how many semitones it goes up and down, and how often a second. */
  vibrato: [depth: number, rate: number]
  /** Frequencies that the body of the instrument makes louder or softer. */
  body?: [hz: number, db: number, q: number][]
}

/** The bamboo flute, with a membrane that buzzes when it is blown hard. */
export const dizi: VoiceKind = {
  soft: [1, 0.32, 0.16, 0.05, 0.03, 0.015],
  full: [1, 0.62, 0.42, 0.2, 0.17, 0.1, 0.085, 0.05, 0.035, 0.02],
  air: 0.1,
  attack: 0.045,
  glide: 0.022,
  vibrato: [0.22, 5.1],
}
/** The long flute, blown at its end: dark and full of breath. */
export const xiao: VoiceKind = {
  soft: [1, 0.12, 0.08, 0.01],
  full: [1, 0.25, 0.2, 0.05, 0.03, 0.01],
  air: 0.2,
  attack: 0.09,
  glide: 0.035,
  vibrato: [0.25, 4.6],
}
/** The two-stringed fiddle. */
export const erhu: VoiceKind = {
  soft: [1, 0.7, 0.5, 0.42, 0.2, 0.14, 0.1, 0.06, 0.04, 0.02],
  full: [1, 0.8, 0.72, 0.6, 0.35, 0.3, 0.2, 0.16, 0.1, 0.08, 0.06, 0.04, 0.03],
  air: 0.045,
  attack: 0.08,
  glide: 0.045,
  vibrato: [0.3, 5.7],
  body: [
    [520, 4, 2.5],
    [1150, 6, 3],
    [1750, -5, 3],
    [2600, 4, 3],
  ],
}
/** The war horn. */
export const horn: VoiceKind = {
  soft: [1, 0.6, 0.3, 0.12, 0.05],
  full: [1, 0.95, 0.8, 0.6, 0.42, 0.3, 0.2, 0.13, 0.08, 0.05],
  air: 0.03,
  attack: 0.11,
  glide: 0.05,
  vibrato: [0.1, 4.2],
}

export interface Sung {
  /** Seconds from the start of the phrase. */
  start: number
  seconds: number
  /** The MIDI pitch. */
  pitch: number
  /** Loudness, from 0 to 1. */
  loud: number
  /** A grace note before the tone: how many semitones away it is, and how long it lasts. */
  grace?: [interval: number, seconds: number]
}

/** Plays a phrase, whose tones follow each other without a gap. */
export function sing(kind: VoiceKind, phrase: Sung[], seed: number): Wave {
  const last = phrase.at(-1)
  if (!last) return new Float32Array()
  const end = last.start + last.seconds
  const wave = new Float32Array(Math.ceil((end + 0.25) * RATE))
  const soft = tone(kind.soft)
  const full = tone(kind.full)
  const next = noise(seed)
  const airBand = band(2.5)
  const hiss = highPass(2500)
  const [depth, rate] = kind.vibrato
  const body = (kind.body ?? []).map(([hz, db, q]) => bell(hz, db, q))
  // how far pitch and breath come closer to their aim with each sample
  const glide = 1 - Math.exp(-1 / (kind.glide * RATE))
  const breathe = 1 - Math.exp(-1 / (0.03 * RATE))

  let index = 0
  let note = phrase[0] ?? last
  // the first tone begins a little too low
  let pitch = note.pitch - 0.5
  let breath = 0
  let phase = 0
  let sway = 0
  for (let i = 0; i < wave.length; i++) {
    const t = i / RATE
    const following = phrase[index + 1]
    if (following && t >= following.start) {
      note = following
      index++
    }
    const age = t - note.start
    const [interval, graceSeconds] = note.grace ?? [0, 0]
    pitch += glide * (note.pitch + (age < graceSeconds ? interval : 0) - pitch)

    // each tone swells a little, and sinks towards its end; a short dip separates it from the one before
    const swell = 0.86 + 0.14 * rise(age, 0, 0.25) - 0.16 * rise(age, note.seconds * 0.55, note.seconds)
    const onset = index ? 1 - 0.35 * (1 - rise(age, 0, 0.05)) : rise(age, 0, kind.attack)
    const aim = t < end ? note.loud * swell * onset : 0
    breath += breathe * (aim - breath)

    // long tones get a vibrato
    const swaying = rise(age, 0.22, 0.75)
    const wander = 1 + 0.06 * Math.sin(t * 1.7 + seed)
    sway += (2 * Math.PI * rate * wander) / RATE
    // small irregularities, since no musician holds a tone exactly
    const unrest = 0.035 * Math.sin(t * 2.3 + seed) + 0.025 * Math.sin(t * 7.1 + 2 * seed)
    const hz = hertz(pitch + depth * swaying * Math.sin(sway) + unrest)
    const level = breath * (1 + 0.1 * swaying * Math.sin(sway + 0.6))

    phase = (phase + hz / RATE) % 1
    const bright = Math.min(level, 1)
    const x = next()
    // the start of each tone has more noise than the rest
    const chiff = 1 + 2.5 * (1 - rise(age, 0, 0.09))
    const air = kind.air * chiff * (airBand(x, hz * 2) * 1.6 + hiss(x) * 0.14)
    const voice = level * (soft(phase) * (1 - bright) + full(phase) * bright + air)
    wave[i] = body.reduce((sound, part) => part(sound), voice)
  }
  return wave
}
