// The text notation of the music. Notes are written in numbers, as in Chinese scores: 1 to 7 are the steps of the
// scale.
//
//   6 - 56 1' | 2' - - 12     a word is a beat, and its notes share it; "-" holds the last note on, "0" is silence
//   1' 6,                     an octave higher, an octave lower
//   b7 #4                     a semitone lower, higher
//   /3                        slides up to the note
//   ^5                        plays the next higher string for an instant before the note
//   ~6                        plucks the note many times (tremolo)
//
// Chords are named by the step of the scale on which they stand:
//
//   6 4 25 b7M                a word is a bar, and its chords share it
//   6                         a chord of open strings, which fits each song in five tones
//   6m b7M                    a minor chord, a major chord

export interface Note {
  /** Beats from the start of the line. */
  start: number
  beats: number
  /** The MIDI number. */
  pitch: number
  grace?: 'slide' | 'above' | 'roll'
}

/** Semitones from the first step of the scale to each. */
const major = [0, 2, 4, 5, 7, 9, 11]
const graces = { '/': 'slide', '^': 'above', '~': 'roll' } as const
/** The steps of the scale to which the strings are tuned. */
export const OPEN_STRINGS = [1, 2, 3, 5, 6]

/** The MIDI pitch of a step of the scale. `key` is the pitch of step 1; steps above 7 go on in the next octave. */
export const pitchOf = (key: number, step: number, octave = 0): number =>
  key + (major[(step - 1) % 7] ?? 0) + 12 * (octave + Math.floor((step - 1) / 7))

/** Semitones by which the signs in front of a digit change the note. */
const shifts = { b: -1, '#': 1 } as const

/** A note: its grace, its shift, its digit and its octaves. Or a "-". */
const sign = /([/^~]?)([b#]?)([0-7])(['',]*)|-/g

/**
 * Reads the notes of a line. `key` is the MIDI pitch of the note 1. Throws if a bar hasn't the right number of beats.
 */
export function read(text: string, key: number, beatsPerBar = 4): Note[] {
  const notes: Note[] = []
  let beat = 0
  let last: Note | null = null
  for (const bar of text.trim().split('|')) {
    const words = bar.trim().split(/\s+/)
    if (words.length !== beatsPerBar) throw new Error(`"${bar.trim()}" has ${words.length} beats`)
    for (const word of words) {
      const signs = [...word.matchAll(sign)]
      if (signs.map(([all]) => all).join('') !== word) throw new Error(`"${word}" is no music`)
      const beats = 1 / signs.length
      signs.forEach(([all, grace, shift, digit, marks = ''], index) => {
        if (all === '-') {
          if (last) last.beats += beats
          return
        }
        const step = Number(digit)
        // a "-" after a silence makes the silence longer, not the note before it
        last = null
        if (!step) return
        const octave = [...marks].reduce((sum, mark) => sum + (mark === ',' ? -1 : 1), 0)
        const pitch = pitchOf(key, step, octave) + (shifts[shift as keyof typeof shifts] ?? 0)
        last = { start: beat + index * beats, beats, pitch }
        if (grace) last.grace = graces[grace as keyof typeof graces]
        notes.push(last)
      })
      beat++
    }
  }
  return notes
}

/** Semitones from a pitch to the next higher string. */
export function toNextString(pitch: number, key: number): number {
  const semitone = (((pitch - key) % 12) + 12) % 12
  const strings = OPEN_STRINGS.flatMap(step => [pitchOf(0, step), pitchOf(0, step, 1)])
  return Math.min(...strings.map(string => string - semitone).filter(gap => gap > 0))
}

/** The tones above the root of each chord of open strings, as steps of the scale. */
const openChords: Record<string, number[]> = {
  1: [1, 3, 5],
  2: [2, 6, 1],
  3: [3, 5, 2],
  4: [1, 5, 6],
  5: [5, 2, 6],
  6: [6, 1, 3],
}

/** Semitones from the root to the third, and to the fifth, of minor ("m") and major ("M") chords. */
const thirds = { m: 3, M: 4 } as const
const FIFTH = 7

/** The names of the chords of each bar. */
export const barsOf = (line: string): string[][] =>
  line
    .replaceAll('|', ' ')
    .trim()
    .split(/\s+/)
    .map(word => {
      const names = word.match(/[b#]?[1-7][mM]?/g) ?? []
      if (names.join('') !== word) throw new Error(`"${word}" has no chords`)
      return names
    })

/** The tones of a chord from its root upward: `tonesOf('6', 50)(3)` is the MIDI pitch of the fourth one. */
export function tonesOf(chord: string, key: number): (index: number) => number {
  const [, shift, step, third] = /^([b#]?)([1-7])([mM]?)$/.exec(chord) ?? []
  if (!step) throw new Error(`there is no chord ${chord}`)
  const root = pitchOf(key, Number(step)) + (shifts[shift as keyof typeof shifts] ?? 0)
  const tones = third
    ? [0, thirds[third as keyof typeof thirds], FIFTH].map(gap => root + gap)
    : (openChords[step] ?? []).map(other => pitchOf(key, other))
  // tones closer to the root than a fifth would sound muddy
  const above = [0, 1, 2, 3, 4]
    .flatMap(octave => tones.map(pitch => pitch + 12 * octave))
    .filter(pitch => pitch >= root + FIFTH)
    .sort((a, b) => a - b)
  return index => (index ? (above[index - 1] ?? root) : root)
}
