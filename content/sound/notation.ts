// Music is written in numbers, as Chinese players do: 1 to 7 are the steps of the scale.
//
//   6 - 56 1' | 2' - - 12     a word is a beat, its signs share the beat, "-" holds on, "0" is silent
//   1' 6,                     an octave higher, an octave lower
//   b7 #4                     half a tone lower, higher
//   /3                        slides up to the note
//   ^5                        the next higher string sounds for an instant before it
//   ~6                        plucked many times, as long as it lasts

export interface Note {
  /** In beats from the start of the line. */
  at: number
  beats: number
  /** As a MIDI number. */
  pitch: number
  grace?: 'slide' | 'above' | 'roll'
}

const major = [0, 2, 4, 5, 7, 9, 11]
const graces = { '/': 'slide', '^': 'above', '~': 'roll' } as const
/** The steps that the strings are tuned to. */
const open = [1, 2, 3, 5, 6]

export const pitchOf = (key: number, step: number, octave = 0): number =>
  key + (major[(step - 1) % 7] ?? 0) + 12 * (octave + Math.floor((step - 1) / 7))

const shifts = { b: -1, '#': 1 } as const

const sign = /([/^~]?)([b#]?)([0-7])(['',]*)|-/g

/** The notes of a line; every bar must have as many beats as the first one says. */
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
        last = { at: beat + index * beats, beats, pitch }
        if (grace) last.grace = graces[grace as keyof typeof graces]
        notes.push(last)
      })
      beat++
    }
  }
  return notes
}

/** Half tones from a pitch to the next higher string. */
export function toNextString(pitch: number, key: number): number {
  const above = open.flatMap(step => [pitchOf(key, step), pitchOf(key, step, 1)])
  const place = (((pitch - key) % 12) + 12) % 12
  return Math.min(...above.map(p => p - key - place).filter(gap => gap > 0))
}

/**
 * What sounds under the melody: the lowest step, and those above it. They are open strings, so any melody of open
 * strings goes with them.
 */
const chords: Record<string, [root: number, ...above: number[]]> = {
  1: [1, 1, 3, 5],
  2: [2, 2, 6, 1],
  3: [3, 3, 5, 2],
  4: [4, 1, 5, 6],
  5: [5, 5, 2, 6],
  6: [6, 6, 1, 3],
}

/** Those of other scales have a third and a fifth: "b7M" the large one, "2m" the small one. */
const thirds = { m: 3, M: 4 } as const

/** The chords of a line: a word is a bar, and what stands together shares it, as in "6 4 25 b7M". */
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

/** The tones of a chord from its root on, upwards without end: `ladder('6', 50)(3)` is the fourth of them. */
export function ladder(chord: string, key: number): (rung: number) => number {
  const [, shift, step, third] = /^([b#]?)([1-7])([mM]?)$/.exec(chord) ?? []
  if (!step) throw new Error(`there is no chord ${chord}`)
  const lowest = pitchOf(key, Number(step)) + (shifts[shift as keyof typeof shifts] ?? 0)
  const above = third
    ? [0, thirds[third as keyof typeof thirds], 7].map(gap => lowest + gap)
    : (chords[step]?.slice(1) ?? []).map(other => pitchOf(key, other))
  // nothing closer to the root than a fifth, or it growls
  const open = [0, 1, 2, 3, 4]
    .flatMap(octave => above.map(pitch => pitch + 12 * octave))
    .filter(pitch => pitch >= lowest + 7)
    .sort((a, b) => a - b)
  return rung => (rung ? (open[rung - 1] ?? lowest) : lowest)
}
