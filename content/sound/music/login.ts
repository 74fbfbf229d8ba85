// Music of the login screen: strings alone, then a flute, then everybody.
// How to read it: notation.ts explains the notes and chords, Loop.ts the instruments.
import { chime, drum, gong } from '../beats'
import { Loop } from '../Loop'
import { ruan, zheng } from '../strings'
import { hertz, lowPass } from '../wave'
import { dizi, erhu } from '../winds'

export default function login(): Loop {
  const loop = new Loop({ beat: 0.8, bars: 20, key: 57 })
  // the chords of each part of the piece, one word for each bar
  const opening = '6 4 1 5'
  const first = '4 5 3 6 | 4 3 5 1'
  const second = '4 5 3 6 | 4 1 5 6'
  const chords = `${opening} ${first} ${second}`

  loop.pluck(zheng, `6,361' 3' - 2'3' | ^1' - 6 56 | 5,135 1' - 65 | ^2 - ~5 -`, {
    gain: 0.17,
    side: -0.15,
    far: 0.45,
  })
  loop.sing(
    dizi,
    `6, - 5,6, 1 | /2 - - 12 | 3 ^5 3 21 | 6, - 0 5,6, |
     1 - 6,1 2 | /3 - - 23 | 5 - 32 12 | 1 - - 0`,
    { bar: 5, octave: 1, gain: 0.2, side: 0.1, far: 0.55 },
  )
  loop.sing(
    dizi,
    `6 - 56 1' | /2' - 1'6 5 | 3 ^5 65 3 | 6 - 0 56 |
     1' - 61' 2' | /3' - 2'1' 6 | 5 - 32 35 | 6 - - 0`,
    { bar: 13, octave: 1, gain: 0.2, side: 0.1, far: 0.55 },
  )
  // the fiddle has a melody of its own until the climax, where both play the same
  loop.sing(
    erhu,
    `1' - - 6 | 5 - 6 1' | 5 - 3 5 | 1 - 35 6 |
     1' - 61' 2' | /3' - 2'1' 6 | 5 - 2 5 | 6 - - 0`,
    { bar: 13, gain: 0.115, side: -0.25, far: 0.5, tone: [lowPass(5000)] },
  )

  loop.arpeggio(zheng, first, '0 2 3 4 5 4 3 2', { bar: 5, octave: -1, gain: 0.15, side: -0.15, far: 0.3 })
  loop.arpeggio(zheng, second, '0 2 3 4 3 2 3 4 5 4 3 4 3 2 3 2', {
    bar: 13,
    octave: -1,
    gain: 0.12,
    side: -0.15,
    far: 0.3,
  })
  for (const bar of [5, 13])
    loop.sweep(zheng, { from: 52, to: 81, seconds: 0.7 }, { bar, gain: 0.11, side: -0.2, far: 0.5 })

  loop.pad(chords, { gain: 0.07, far: 0.5 })
  loop.arpeggio(ruan, `${first} ${second}`, '0 - - 1', { bar: 5, octave: -1, gain: 0.17, far: 0.1 })
  loop.strike(seed => drum(73, { fall: 1.1, seed }), `${'x..........o..o.'.repeat(7)}x.....o...o.o.oo`, {
    bar: 13,
    gain: 0.3,
    far: 0.3,
  })
  loop.strike(() => gong(73, 6), 'x...', { bar: 13, gain: 0.07, far: 0.5 })
  loop.strike(() => chime(hertz(85), 4), `x...............${'.'.repeat(16)}`.repeat(2), {
    gain: 0.05,
    side: 0.25,
    far: 0.6,
  })
  loop.strike(() => chime(hertz(81), 4), `x...............`, { bar: 5, gain: 0.05, side: 0.25, far: 0.6 })
  loop.finish(2.6)
  return loop
}
