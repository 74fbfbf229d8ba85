// Music of towns: strings and a bamboo flute that take turns, then play the same song together.
// How to read it: notation.ts explains the notes and chords, Loop.ts the instruments.
import { chime, shaker, wood } from '../beats'
import { Loop } from '../Loop'
import { pipa, ruan, zheng } from '../strings'
import { hertz } from '../wave'
import { dizi } from '../winds'

export default function city(): Loop {
  const loop = new Loop({ beat: 2 / 3, bars: 24, key: 65 })
  // the chords of each part of the piece, one word for each bar
  const song = '1 6 4 5 | 1 6 25 1'
  const bridge = '4 5 3 6 | 4 3 25 1'
  const chords = `${song} ${bridge} ${song}`

  loop.pluck(
    zheng,
    `5 ^3 56 1' | /6 - 53 56 | 1' 6 56 3 | ~2 - - 35 |
     5 3 56 1' | 3' 2'1' /6 - | 2 35 ^3 2 | 1 - - 0`,
    { gain: 0.28, side: -0.25, far: 0.3 },
  )
  loop.sing(
    dizi,
    `6 1' - 65 | 5 /2' - 1'6 | 5 ^3 - 53 | /6 - - 0 |
     6 1' - 65 | 3 ^5 - 32 | 2 3 56 53 | 1 - - 0 |
     5 ^3 56 1' | /6 - 53 56 | 1' 65 56 3 | ^2 - - 0 |
     5 35 61' 2' | /3' 2'1' 6 - | 2 35 32 12 | 1 - - 0`,
    { bar: 9, gain: 0.15, side: 0.3, far: 0.45 },
  )
  // the strings fill the pauses of the flute
  loop.pluck(
    zheng,
    `5653 2353 5561' 6 | 61'65 3 5356 1' | 1'61'6 5 5653 2 | 2321 6, 2 3 |
     5653 2353 5561' 6 | 3'2'1'6 5 61'65 3 | 2 3532 1 6, | 1 5, 1, 0`,
    { bar: 17, gain: 0.16, side: -0.35, far: 0.35 },
  )
  loop.arpeggio(pipa, bridge, '0 2 1 3 2 4 3 2', { bar: 9, octave: -1, gain: 0.12, side: -0.45, far: 0.3 })
  const steps = `1 - 5 - | 6 - 6 5 | 4 - 6 4 | 5 - 5 3 | 1 - 5 3 | 6 - 6 5 | 2 3 5 5, | 1 - 5 0`
  for (const bar of [1, 17]) loop.pluck(ruan, steps, { bar, octave: -2, gain: 0.2, far: 0.12 })
  loop.pluck(ruan, `4 - 6 4 | 5 - 2 5 | 3 - 5 3 | 6 - 3 5 | 4 - 6 4 | 3 - 5 3 | 2 3 5 5, | 1 - 5 0`, {
    bar: 9,
    octave: -2,
    gain: 0.2,
    far: 0.12,
  })
  loop.pad(chords, { gain: 0.045, far: 0.5 })
  loop.strike(() => wood(720), '....o.......o.o.'.repeat(24), { gain: 0.26, side: 0.45, far: 0.25 })
  loop.strike(seed => shaker(0.09, seed), 'o.o.x.o.o.o.x.oo'.repeat(16), {
    bar: 9,
    gain: 0.26,
    side: -0.45,
    far: 0.15,
  })
  for (const bar of [1, 9, 17])
    loop.strike(() => chime(hertz(89), 3), 'x...', { bar, gain: 0.03, side: 0.25, far: 0.6 })
  loop.finish(1.8)
  return loop
}
