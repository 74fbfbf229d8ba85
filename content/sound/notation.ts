// The text notation of the music. Notes are written in numbers, as in Chinese scores: 1 to 7 are the steps of the
// scale.
//
//   6 - 56 1' | 2' - - 12     a word is a beat, and its notes share it; "-" holds the last note on, "0" is silence
//   1' 6,                     an octave higher, an octave lower
//   b7 #4                     a semitone lower, higher
//   /3                        slides up to the note
//   ^5                        plays the next higher string for an instant before the note
//   ~6                        plucks the note many times (tremolo)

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
/** The steps of the scale that the strings are tuned to. */
const open = [1, 2, 3, 5, 6]

/** The MIDI pitch of a step of the scale; steps above 7 go on in the next octave. */
export const pitchOf = (key: number, step: number, octave = 0): number =>
  key + (major[(step - 1) % 7] ?? 0) + 12 * (octave + Math.floor((step - 1) / 7))

const shifts = { b: -1, '#': 1 } as const

const sign = /([/^~]?)([b#]?)([0-7])(['',]*)|-/g

/** Reads the notes of a line. Throws if a bar hasn't the right number of beats. */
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
  const above = open.flatMap(step => [pitchOf(key, step), pitchOf(key, step, 1)])
  const place = (((pitch - key) % 12) + 12) % 12
  return Math.min(...above.map(p => p - key - place).filter(gap => gap > 0))
}

/** The chord that goes with each step of the scale: its lowest tone, then the others, which are all open strings. */
const chords: Record<string, [root: number, ...above: number[]]> = {
  1: [1, 1, 3, 5],
  2: [2, 2, 6, 1],
  3: [3, 3, 5, 2],
  4: [4, 1, 5, 6],
  5: [5, 5, 2, 6],
  6: [6, 6, 1, 3],
}

/** Semitones to the third of chords in other scales: "2m" is a minor one, "b7M" a major one. */
const thirds = { m: 3, M: 4 } as const

/** The names of the chords of each bar. A word is a bar, and its chords share it: "6 4 25 b7M" has four bars. */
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

/** The tones of a chord from its root upward: `ladder('6', 50)(3)` is the pitch of the fourth one. */
export function ladder(chord: string, key: number): (rung: number) => number {
  const [, shift, step, third] = /^([b#]?)([1-7])([mM]?)$/.exec(chord) ?? []
  if (!step) throw new Error(`there is no chord ${chord}`)
  const lowest = pitchOf(key, Number(step)) + (shifts[shift as keyof typeof shifts] ?? 0)
  const above = third
    ? [0, thirds[third as keyof typeof thirds], 7].map(gap => lowest + gap)
    : (chords[step]?.slice(1) ?? []).map(other => pitchOf(key, other))
  // tones closer to the root than a fifth would sound muddy
  const open = [0, 1, 2, 3, 4]
    .flatMap(octave => above.map(pitch => pitch + 12 * octave))
    .filter(pitch => pitch >= lowest + 7)
    .sort((a, b) => a - b)
  return rung => (rung ? (open[rung - 1] ?? lowest) : lowest)
}
