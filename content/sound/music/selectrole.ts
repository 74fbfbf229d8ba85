// Music of the character selection: a long flute at night plays the song of the login screen, slowly.
// How to read it: notation.ts explains the notes and chords, Loop.ts the instruments.
import { chime, drum, gong } from '../beats'
import { Loop } from '../Loop'
import { ruan, zheng } from '../strings'
import { hertz, lowPass } from '../wave'
import { erhu, xiao } from '../winds'

export default function selectrole(): Loop {
  const loop = new Loop({ beat: 1, bars: 16, key: 65 })
  // the chords of each part of the piece, one word for each bar
  const chords = '6 4 6 1 | 4 5 6 6 | 4 1 2 3 | 6 4 5 6'

  loop.pluck(zheng, `6,361' 3' - 2'1' | ^6 - 56 ~3`, { gain: 0.17, side: -0.15, far: 0.5 })
  loop.sing(
    xiao,
    `6, - - 5,6, | 1 - - 0 | /2 - 12 3 | 5 - - 0 |
     3 - 5 32 | 1 - 6, 0 | 1' - 2'1' 6 | /5 - - 35 |
     6 - 53 2 | /3 - - 0 | 6, - 5,6, 1 | /2 - 1 6, |
     5, - 6,1 2 | 6, - - 0`,
    { bar: 3, gain: 0.19, side: 0.08, far: 0.7 },
  )
  loop.sing(erhu, `6 - - - | 3 - - - | 2 - 1 - | 2 - - 0 | 3 - - - | 1 - - - | 2 - 1 - | 1 - - 0`, {
    bar: 9,
    gain: 0.1,
    side: -0.25,
    far: 0.6,
    tone: [lowPass(3500)],
  })
  loop.arpeggio(zheng, chords, '0 - 2 3 5 - 4 - | 0 - 3 4 6 - 5 3', {
    octave: -1,
    gain: 0.15,
    side: -0.15,
    far: 0.45,
  })
  loop.sweep(zheng, { from: 89, to: 60, seconds: 1.1 }, { bar: 9, gain: 0.12, side: -0.2, far: 0.6 })
  loop.pad(chords, { gain: 0.075, far: 0.5 })
  loop.arpeggio(ruan, chords, '0 - - -', { octave: -2, gain: 0.2, far: 0.15 })
  loop.strike(
    seed => drum(55, { fall: 1.3, stick: 0.15, seed }),
    `${'x..o............'.repeat(7)}x..o........o.o.`.repeat(2),
    {
      gain: 0.2,
      far: 0.4,
    },
  )
  loop.strike(() => gong(73, 7), 'x...', { bar: 9, gain: 0.05, far: 0.6 })
  for (const [bar, pitch] of [
    [1, 89],
    [5, 86],
    [8, 81],
    [13, 89],
  ] as const)
    loop.strike(() => chime(hertz(pitch), 4.5), '........x.......', { bar, gain: 0.04, side: 0.25, far: 0.7 })
  loop.finish(3.2)
  return loop
}
