import { expect, test } from 'vitest'
import { barsOf, read, tonesOf } from './notation'

/** The MIDI pitch of the note 1. */
const KEY = 60

test('reads octaves, semitones, long notes and grace notes', () => {
  expect(read("6, - 1b7, /#4' | ~5 0 12 -", KEY)).toEqual([
    { start: 0, beats: 2, pitch: 57 },
    { start: 2, beats: 0.5, pitch: 60 },
    { start: 2.5, beats: 0.5, pitch: 58 },
    { start: 3, beats: 1, pitch: 78, grace: 'slide' },
    { start: 4, beats: 1, pitch: 67, grace: 'roll' },
    { start: 6, beats: 0.5, pitch: 60 },
    { start: 6.5, beats: 1.5, pitch: 62 },
  ])
})

test('reads chords of open strings, and minor and major ones', () => {
  expect(barsOf('6 25 | b7M6m')).toEqual([['6'], ['2', '5'], ['b7M', '6m']])
  const lowestTones = (chord: string) => [0, 1, 2, 3].map(tonesOf(chord, KEY))
  // 5, 2', 5' and 6'
  expect(lowestTones('5')).toEqual([67, 74, 79, 81])
  expect(lowestTones('6m')).toEqual([69, 76, 81, 84])
  expect(lowestTones('b7M')).toEqual([70, 77, 82, 86])
})

test.each(['1 2 3', '1 2 3 8', '1 2 3 +5'])(
  'refuses a bar with a wrong number of beats or an unknown sign: %s',
  line => {
    expect(() => read(line, KEY)).toThrow()
  },
)
