// Music of forests and quiet heights: a slow flute and strings that let it finish.
// How to read it: notation.ts explains the notes and chords, Loop.ts the instruments.
import { chime, drum } from '../beats'
import { Loop } from '../Loop'
import { ruan, zheng } from '../strings'
import { hertz, lowPass } from '../wave'
import { erhu, xiao } from '../winds'

export default function woods(): Loop {
  const loop = new Loop({ beat: 0.75, bars: 28, key: 62 })
  // the chords of each part of the piece, one word for each bar
  const song = '5M 1M 4M 5M | 5M 3m 4M 5M'
  const glade = '6m 4M 1M 5M | 2m 1M 4M 5M'
  const chords = `5M 1M ${song} ${glade} ${song} 1M 5M`

  loop.sing(
    xiao,
    `5 - - 67 | /1' - - 0 | 2' - 1'6 5 | /2 - - 0 |
     5 - - 67 | /3' - - 2'1' | 2' 1' 6 - | /5 - - 0`,
    { bar: 3, gain: 0.19, side: 0.08, far: 0.6 },
  )
  // the strings go on, and the flute only adds short answers
  loop.pluck(
    zheng,
    `^6 - - 53 | 6 1' - 6 | 5 - - 32 | ~5 - - 0 |
     23 5 - 6 | 1'6 5 - 3 | 4 65 6 1' | ~2' - - 0`,
    { bar: 11, gain: 0.24, side: -0.12, far: 0.4 },
  )
  loop.sing(
    xiao,
    `0 0 0 0 | 0 0 0 67 | /1' - - 0 | 0 0 65 3 |
     2 - - 0 | 0 0 0 56 | /1' - 6 - | 5 - - 0`,
    { bar: 11, gain: 0.13, side: 0.15, far: 0.75 },
  )
  loop.sing(
    xiao,
    `5 - 5 67 | /1' - 6 1' | 2' - 1'76 5 | /2 - - 0 |
     5 - 5 67 | /3' - 5' 3'1' | 2' 1'6 5 6 | /5 - - 0`,
    { bar: 19, gain: 0.18, side: 0.08, far: 0.6 },
  )
  loop.sing(
    erhu,
    `2 - - - | 3 - - - | 6, - 1 - | 7, - - 0 |
     2 - - - | 3 - - - | 1 - - - | 7, - - 0`,
    { bar: 19, gain: 0.09, side: -0.25, far: 0.5, tone: [lowPass(3500)] },
  )

  loop.arpeggio(zheng, `5M 1M ${song}`, '0 - 2 3 4 - 3 - | 0 - 3 4 5 - 4 2', {
    octave: -1,
    gain: 0.15,
    side: -0.15,
    far: 0.4,
  })
  loop.arpeggio(ruan, glade, '0 - 1 2 - 1 3 -', { bar: 11, octave: -1, gain: 0.14, side: 0.2, far: 0.2 })
  loop.arpeggio(zheng, `${song} 1M 5M`, '0 2 3 4 5 4 3 2 | 0 2 4 3 5 3 4 2', {
    bar: 19,
    octave: -1,
    gain: 0.13,
    side: -0.15,
    far: 0.4,
  })
  loop.sweep(zheng, { from: 86, to: 62, seconds: 0.9 }, { bar: 11, gain: 0.09, side: -0.2, far: 0.6 })
  loop.sweep(zheng, { from: 57, to: 86, seconds: 0.8 }, { bar: 19, gain: 0.1, side: -0.2, far: 0.6 })
  loop.arpeggio(ruan, chords, '0 - - - | 0 - 1 -', { octave: -2, gain: 0.18, far: 0.12 })
  loop.pad(chords, { gain: 0.055, far: 0.5 })
  loop.strike(
    seed => drum(55, { fall: 1, stick: 0.12, seed }),
    `x...............${'.'.repeat(48)}`.repeat(4),
    {
      bar: 11,
      gain: 0.14,
      far: 0.35,
    },
  )
  for (const [bar, pitch] of [
    [1, 88],
    [6, 93],
    [11, 90],
    [18, 93],
    [27, 86],
  ] as const)
    loop.strike(() => chime(hertz(pitch), 4), '....x...', { bar, gain: 0.03, side: 0.3, far: 0.7 })
  loop.finish(2.8)
  return loop
}
