// A piece of music that repeats without a gap: tones that still sound at its end go on at its start.
import { random } from '../maps/random'
import { hall } from './hall'
import { barsOf, type Note, OPEN_STRINGS, pitchOf, read, toNextString, tonesOf } from './notation'
import { bowedStrings } from './pad'
import { type PluckedKind, pluck } from './strings'
import { bell, type Filter, highPass, RATE, rise, type Wave } from './wave'
import { type Sung, sing, type VoiceKind } from './winds'

/** The MIDI pitch around which the lowest tones of long chords are placed. */
const LOW = 43
/** The MIDI pitch around which their other tones are placed. */
const MIDDLE = 62
/** Seconds from one pluck to the next in a tremolo. */
const TREMOLO = 0.085

/** When an instrument plays its part, and how that sounds in the whole. */
interface Place {
  /** The bar where it starts, counted from 1. */
  bar?: number
  /** Loudness; 1 leaves it as it is. */
  gain?: number
  /** Position from -1, left, to 1, right. */
  side?: number
  /** Amount of echo: the further away an instrument seems, the more. */
  far?: number
  /** Octaves above what is written. */
  octave?: number
  /** Filters for the sound of the instrument. */
  tone?: Filter[]
}

interface Measures {
  /** Seconds of a beat. */
  beat: number
  /** Number of bars, each with four beats. */
  bars: number
  /** The MIDI pitch of the note 1. */
  key: number
}

interface Sweep {
  /** The MIDI pitch where the run begins. */
  from: number
  /** The MIDI pitch where it ends: above `from` or below it. */
  to: number
  /** How long the run lasts. */
  seconds: number
}

export class Loop {
  readonly beat: number
  readonly key: number
  /** The piece as it is heard on the left and on the right. */
  readonly left: Wave
  readonly right: Wave
  /** What is sent to the hall, to come back as echo. */
  readonly #echoInput: Wave
  readonly #random = random(7)
  /** The seed of the last sound. Each gets the next one, so that no two sound exactly alike. */
  #seed = 0

  constructor({ beat, bars, key }: Measures) {
    this.beat = beat
    this.key = key
    const length = Math.round(beat * 4 * bars * RATE)
    this.left = new Float32Array(length)
    this.right = new Float32Array(length)
    this.#echoInput = new Float32Array(length)
  }

  // ---- instruments: notation.ts explains the texts of their notes and chords ----

  /**
   * A melody on a plucked instrument. A word is a beat, whose notes share it, and "|" ends a bar. `6` is the sixth step
   * of the scale, `6'` an octave higher, `6,` an octave lower, `b6` and `#6` a semitone lower and higher; "-" holds the
   * last note on, and "0" is silence. `/6` slides up to the note, `^6` plays the next higher string for an instant
   * before it, and `~6` plucks it many times.
   */
  pluck(kind: PluckedKind, text: string, place: Place): void {
    const key = this.key + 12 * (place.octave ?? 0)
    this.#pluckNotes(kind, read(text, key), place)
  }

  /**
   * Broken chords. In `chords` a word is a bar, whose chords share it: `6` is a chord of open strings on the sixth step
   * of the scale, `6m` a minor and `6M` a major one. They are played by a pattern such as '0 - 2 1', whose signs share
   * a bar evenly: a digit is a tone of the bar's chord, where 0 is the lowest, and "-" plays nothing. Several patterns,
   * with "|" between them, take turns bar by bar.
   */
  arpeggio(kind: PluckedKind, chords: string, patterns: string, place: Place): void {
    const key = this.key + 12 * (place.octave ?? 0)
    const signsOf = patterns.split('|').map(pattern => pattern.trim().split(/\s+/))
    const notes = barsOf(chords).flatMap((names, bar) => {
      const signs = signsOf[bar % signsOf.length] ?? []
      const chordsOfBar = names.map(name => tonesOf(name, key))
      return signs.flatMap((sign, index): Note[] => {
        /** How much of the bar has passed. */
        const part = index / signs.length
        const chord = chordsOfBar[Math.floor(part * chordsOfBar.length)]
        if (sign === '-' || !chord) return []
        return [{ start: (bar + part) * 4, beats: 4 / signs.length, pitch: chord(Number(sign)) }]
      })
    })
    this.#pluckNotes(kind, notes, place)
  }

  #pluckNotes(kind: PluckedKind, notes: Note[], place: Place): void {
    this.#record(place, put => {
      for (const { start, beats, pitch, grace } of notes) {
        const duration = beats * this.beat
        const loud = this.#accent(start)
        const seed = ++this.#seed
        // a slide begins two semitones lower, and long tones get a vibrato
        const slide = grace === 'slide' ? -2 : 0
        const vibrato = beats >= 1.5 ? 0.16 : 0
        const bend = (t: number) =>
          slide * (1 - rise(t, 0.05, 0.17)) + vibrato * rise(t, 0.3, 0.8) * Math.sin(2 * Math.PI * 5 * t)
        // the string still sounds while the next notes are played
        const seconds = Math.min(duration + 2.2, kind.ring)
        const moment = start * this.beat + this.#delay()
        // the next higher string sounds for an instant before the note, with a seed between those of two notes
        if (grace === 'above') {
          const above = pitch + toNextString(pitch, this.key)
          put(pluck(kind, { pitch: above, loud: loud * 0.7, seconds: 0.3, seed: seed + 0.5 }), moment - 0.07)
        }
        // a tremolo, which swells and fades
        if (grace === 'roll') {
          const times = Math.round(duration / TREMOLO)
          for (let i = 0; i < times; i++) {
            const swelling = loud * (0.12 + 0.22 * Math.sin((Math.PI * (i + 1)) / (times + 1)))
            put(
              // a seed of its own for each pluck, since no two sound exactly alike
              pluck(kind, { pitch, loud: swelling, seconds: 0.24, seed: seed + i / 64 }),
              moment + i * TREMOLO,
            )
          }
        } else put(pluck(kind, { pitch, loud, seconds, bend, seed }), moment)
      }
    })
  }

  /** A quick run over the open strings from one pitch to another, which ends as the bar of `place` begins. */
  sweep(kind: PluckedKind, { from, to, seconds }: Sweep, place: Place): void {
    const key = this.key + 12 * (place.octave ?? 0)
    const strings = [-2, -1, 0, 1, 2].flatMap(octave => OPEN_STRINGS.map(step => pitchOf(key, step, octave)))
    const run = strings.filter(pitch => pitch >= Math.min(from, to) && pitch <= Math.max(from, to))
    if (to < from) run.reverse()
    this.#record(place, put => {
      run.forEach((pitch, index) => {
        const part = index / run.length
        // the run speeds up
        const moment = -seconds * (1 - part ** 0.85)
        put(pluck(kind, { pitch, loud: 0.35 + 0.3 * part, seconds: 2.4, seed: ++this.#seed }), moment)
      })
    })
  }

  /**
   * A melody on a flute, fiddle or horn, written as for `pluck`, but without "~". Each phrase is one breath, and ends
   * with a silence.
   */
  sing(kind: VoiceKind, text: string, place: Place): void {
    const key = this.key + 12 * (place.octave ?? 0)
    const phrases: Note[][] = []
    // a note that begins where the one before it ends belongs to the same phrase
    for (const note of read(text, key)) {
      const last = phrases.at(-1)?.at(-1)
      if (last && last.start + last.beats > note.start - 0.01) phrases.at(-1)?.push(note)
      else phrases.push([note])
    }
    this.#record(place, put => {
      for (const phrase of phrases) {
        const phraseStart = phrase[0]?.start ?? 0
        const middle = phrase.reduce((sum, { pitch }) => sum + pitch, 0) / phrase.length
        const sung = phrase.map(({ start, beats, pitch, grace }): Sung => {
          const note = {
            start: (start - phraseStart) * this.beat,
            seconds: beats * this.beat,
            pitch,
            // higher notes are louder
            loud: this.#accent(start) * (1 + 0.015 * (pitch - middle)),
          }
          if (grace === 'slide') return { ...note, grace: [-2, 0.07] }
          return grace === 'above' ? { ...note, grace: [toNextString(pitch, this.key), 0.06] } : note
        })
        put(sing(kind, sung, ++this.#seed), phraseStart * this.beat + this.#delay())
      }
    })
  }

  /**
   * Long soft chords of many strings, half of them on the left and half on the right. `chords` is written as for
   * `arpeggio`.
   */
  pad(chords: string, place: Place): void {
    // both sides together are as loud as one part
    const gain = (place.gain ?? 1) * Math.SQRT1_2
    for (const side of [-0.7, 0.7])
      this.#record({ ...place, gain, side }, put => {
        barsOf(chords).forEach((names, bar) => {
          const beats = 4 / names.length
          names.forEach((name, index) => {
            const chord = tonesOf(name, this.key)
            // the strings need a moment to be heard, so they begin a little early
            const moment = (bar * 4 + index * beats) * this.beat - 0.25
            for (const tone of [0, 1, 2, 3]) {
              // all but the lowest tone stay near the same pitch from chord to chord
              const pitch = closestOctave(chord(tone), tone ? MIDDLE : LOW)
              put(bowedStrings(pitch, beats * this.beat, ++this.#seed), moment)
            }
          })
        })
      })
  }

  /**
   * Strokes on a drum or bell, sixteen signs for each bar: "x" strong, "o" soft, "." none. `make` makes the sound of a
   * stroke.
   */
  strike(make: (seed: number) => Wave, text: string, place: Place): void {
    const signs = text.replaceAll(/[\s|]/g, '')
    // three versions take turns, since no two strokes sound exactly alike
    const waves = [1, 2, 3].map(make)
    this.#record(place, put => {
      ;[...signs].forEach((sign, index) => {
        if (sign === '.') return
        const loud = (sign === 'x' ? 1 : 0.5) * (0.92 + 0.16 * this.#random())
        const wave = waves[index % waves.length]
        if (wave) put(wave, (index / 4) * this.beat + this.#delay(), loud)
      })
    })
  }

  // ---- mixing ----

  /** Seconds that a musician is late, since nobody plays exactly on the beat. */
  #delay(): number {
    return 0.012 * this.#random()
  }

  /** Loudness of a note by its beat: the first one of a bar is the strongest. */
  #accent(start: number): number {
    const beat = start % 4
    let weight = beat % 1 === 0 ? 0.72 : 0.62
    if (beat === 0) weight = 0.85
    if (beat === 2) weight = 0.78
    return weight * (0.92 + 0.16 * this.#random())
  }

  /**
   * Plays a part onto a track of its own, and mixes that into the piece. `put` adds a sound to the track, `seconds`
   * after the start of the bar where the part begins.
   */
  #record(
    { bar = 1, gain = 1, side = 0, far = 0.25, tone = [] }: Place,
    play: (put: (wave: Wave, seconds: number, loud?: number) => void) => void,
  ): void {
    const { length } = this.left
    const track = new Float32Array(length)
    play((wave, seconds, loud = 1) => {
      // `+ length`, because a sound may start before the piece: that is heard at the end of the loop
      const start = Math.round((seconds + (bar - 1) * 4 * this.beat) * RATE) + length
      for (let i = 0; i < wave.length; i++) {
        const index = (start + i) % length
        track[index] = (track[index] ?? 0) + (wave[i] ?? 0) * loud
      }
    })
    filterLoop(track, [highPass(40), ...tone])
    // equal power panning: a sound is as loud at the side as in the middle
    const right = Math.sqrt((1 + side) / 2) * gain * Math.SQRT2
    const left = Math.sqrt((1 - side) / 2) * gain * Math.SQRT2
    for (let i = 0; i < length; i++) {
      const x = track[i] ?? 0
      this.left[i] = (this.left[i] ?? 0) + x * left
      this.right[i] = (this.right[i] ?? 0) + x * right
      this.#echoInput[i] = (this.#echoInput[i] ?? 0) + x * far * gain
    }
  }

  /**
   * Adds the echo, which lasts `ring` seconds. Then it lifts the low and high tones that small speakers would lose, and
   * lowers those in between a little.
   */
  finish(ring: number): void {
    const room = hall(ring)
    // an echo of low tones would sound muddy
    const thin = highPass(220)
    const { length } = this.left
    // the first round only fills the hall, so that the start of the piece has the echo of its end
    for (let i = 0; i < 2 * length; i++) {
      const index = i % length
      const [left, right] = room(thin(this.#echoInput[index] ?? 0))
      if (i < length) continue
      this.left[index] = (this.left[index] ?? 0) + left
      this.right[index] = (this.right[index] ?? 0) + right
    }
    for (const side of [this.left, this.right])
      filterLoop(side, [bell(130, 2, 0.7), bell(650, -2.5, 0.7), bell(5000, 5, 0.5)])
  }
}

/** Filters a loop. The filters hear its last second first, so that the start sounds as if it followed the end. */
function filterLoop(wave: Wave, filters: Filter[]): void {
  const run = (x: number) => filters.reduce((y, filter) => filter(y), x)
  for (const x of wave.slice(-RATE)) run(x)
  for (let i = 0; i < wave.length; i++) wave[i] = run(wave[i] ?? 0)
}

/** The same tone in the octave that is closest to the centre. */
const closestOctave = (pitch: number, centre: number): number =>
  pitch - 12 * Math.round((pitch - centre) / 12)
