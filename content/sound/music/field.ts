// Music of the open plains: a steady drum, a bold fiddle, and a flute above them.
// How to read it: notation.ts explains the notes and chords, Loop.ts the instruments.
import { chime, drum, shaker } from '../beats'
import { Loop } from '../Loop'
import { pipa, ruan, zheng } from '../strings'
import { hertz, lowPass } from '../wave'
import { dizi, erhu } from '../winds'

export default function field(): Loop {
  const loop = new Loop({ beat: 0.5, bars: 32, key: 67 })
  // the chords of each part of the piece, one word for each bar
  const start = '6 6 4 5'
  const ride = '6 1 4 5 | 6 1 5 6'
  const wide = '4 5 3 6 | 4 5 6 6'
  const chords = `${start} ${ride} ${wide} ${ride} ${start}`

  // the rhythm of hooves, before the song and after it
  loop.pluck(pipa, `6--6 6 5--6 3 | 6--6 6 5--6 1' | 1' 6--5 6 53 | ~2 - 35 0`, {
    gain: 0.2,
    side: -0.1,
    far: 0.35,
  })
  loop.pluck(zheng, `6--6 6 5--6 3 | 3--5 6 5--3 2 | 1 6, 1 3 | ~2 - - 0`, {
    bar: 29,
    gain: 0.2,
    side: 0.15,
    far: 0.45,
  })
  const call = `6, /3 - 2--3 | 5 - 3 2--1 | 1 6, - 1--2 | /2 - - 0 |
     6, /3 - 2--3 | 5 6 - 5--6 | /2' - 1'--6 5 | 6 - - 0`
  loop.sing(erhu, call, { bar: 5, gain: 0.14, side: -0.1, far: 0.4, tone: [lowPass(5500)] })
  loop.sing(
    dizi,
    `/3' - - 2'1' | 2' - 6 - | 1' - 61' 2' | /3' - - 0 |
     5' - 3'2' 1' | /2' - 1'6 5 | 1' - 65 3 | /6 - - 0`,
    { bar: 13, gain: 0.17, side: 0.12, far: 0.5 },
  )
  loop.sing(erhu, call, { bar: 21, gain: 0.13, side: -0.1, far: 0.4, tone: [lowPass(5500)] })
  loop.sing(
    dizi,
    `0 0 0 0 | 0 0 0 0 | 0 0 0 0 | 0 5 6--1' 2' |
     /3' - - 0 | 0 0 1'--2' 3' | 5' - 3'--2' 1' | 1' - - 0`,
    { bar: 21, gain: 0.13, side: 0.15, far: 0.55 },
  )
  loop.arpeggio(pipa, chords, '0 3 2 3 1 3 2 3 | 0 3 2 4 3 2 1 2', {
    octave: -1,
    gain: 0.14,
    side: -0.45,
    far: 0.2,
  })
  loop.arpeggio(zheng, wide, '0 2 3 4 5 6 5 4', { bar: 13, gain: 0.1, side: 0.45, far: 0.35, octave: -1 })
  for (const bar of [5, 21])
    loop.sweep(zheng, { from: 64, to: 91, seconds: 0.5 }, { bar, gain: 0.12, side: 0.2, far: 0.5 })
  loop.arpeggio(ruan, chords, '0 - - 0 - - 1 -', { octave: -2, gain: 0.2, far: 0.1 })
  loop.pad(chords, { gain: 0.05, far: 0.4 })
  loop.strike(
    seed => drum(82, { fall: 0.8, seed }),
    `${'x.....o.....o...'.repeat(3)}x.....o.....o.oo`.repeat(8),
    { gain: 0.36, far: 0.25 },
  )
  loop.strike(seed => drum(165, { fall: 0.25, stick: 0.5, seed }), '....o..o....o...'.repeat(24), {
    bar: 5,
    gain: 0.22,
    side: 0.3,
    far: 0.25,
  })
  loop.strike(seed => shaker(0.07, seed), 'o.o.x.o.'.repeat(64), { gain: 0.27, side: 0.45, far: 0.1 })
  for (const bar of [1, 13, 29])
    loop.strike(() => chime(hertz(88), 3), 'x...', { bar, gain: 0.035, side: 0.25, far: 0.6 })
  loop.finish(2)
  return loop
}
