// Music of the arena: a quick lute, clappers, and a flute that teases.
// How to read it: notation.ts explains the notes and chords, Loop.ts the instruments.
import { drum, gong, wood } from '../beats'
import { Loop } from '../Loop'
import { pipa, ruan, zheng } from '../strings'
import { lowPass } from '../wave'
import { dizi, erhu } from '../winds'

/**
 * Builds 32 bars from five parts, which begin at bars 1, 5, 13, 21 and 29. Each voice is placed by
 * its own bar option, or from bar 1 without one, so the calls are free to stand out of time order:
 * the flute of bar 13 comes after that of bar 29.
 */
export default function arena(): Loop {
  const loop = new Loop({ beat: 0.5, bars: 32, key: 57 })
  // the chords of each part of the piece, one word for each bar
  const ring = '5 5 2 5'
  const bout = '5 6 1 5 | 5 1 2 5'
  const dance = '6 6 4 5 | 2 3 5 5'
  // One word is one bar, so the parts give 4 + 8 + 8 + 8 + 4 = 32, the bars of the loop. If a part
  // changes length, the bar numbers below have to move with it.
  const chords = `${ring} ${bout} ${dance} ${bout} ${ring}`

  loop.pluck(
    pipa,
    `5555 61' 2' 1'2' | 3'3'3'3' 2'1' 6 - | 1'1'1'1' 65 3 56 | 5 - ~5 - |
     5555 61' 2' 3' | 5'5'5'5' 3'2' 1' - | 2'2' 3'2' 1'6 56 | 5 - - 0`,
    { bar: 5, gain: 0.27, side: -0.1, far: 0.3 },
  )
  // the second bout: the lute strikes, and the flute strikes back
  loop.pluck(
    pipa,
    `5555 61' 2' 1'2' | 3'3'3'3' 2'1' 6 - | 0 0 0 0 | 0 0 0 0 |
     5555 61' 2' 3' | 5'5'5'5' 3'2' 1' - | 2'2' 3'2' 1'6 56 | 5 - - 0`,
    { bar: 21, gain: 0.27, side: -0.2, far: 0.3 },
  )
  // The lute rests in bars 23 and 24, and the flute fills them after a pickup on the last beat of
  // bar 22. In bar 26 it comes in the same way, but now the lute plays on, so both sound together
  // in bars 27 and 28.
  loop.sing(
    dizi,
    `0 0 0 0 | 0 0 0 56 | 1'1'61' 65 3 56 | /5 - 5 0 |
     0 0 0 0 | 0 0 0 56 | 66 1'6 53 23 | 5 - - 0`,
    { bar: 21, octave: 1, gain: 0.19, side: 0.25, far: 0.4 },
  )
  // afterwards both only play short calls
  loop.pluck(pipa, `55 5 0 0 | 5555 5 0 0 | 22 35 ~2 - | 5 - 0 0`, {
    bar: 29,
    gain: 0.24,
    side: -0.2,
    far: 0.35,
  })
  // In bars 29, 30 and 32 the flute waits two beats, until the lute has made its call.
  loop.sing(dizi, `0 0 55 5 | 0 0 5653 2 | 0 0 0 0 | 0 0 12 5`, {
    bar: 29,
    octave: 1,
    gain: 0.17,
    side: 0.25,
    far: 0.45,
  })
  loop.sing(
    dizi,
    `/3' - 2'3' 1' | 6 - - 56 | 1' - 61' 2' | 5 - - 0 |
     2' - 1'2' 6 | 5 - 35 6 | /2' - 3' 2'1' | 2' - - 0`,
    { bar: 13, octave: 1, gain: 0.17, side: 0.12, far: 0.45 },
  )
  loop.sing(
    erhu,
    `5 - 2 - | 3 - 1' - | 5 - 3 - | 2 - - 0 |
     5 - 2 - | 3 - 5 - | 6 - 5 - | 5 - - 0`,
    { bar: 21, gain: 0.075, side: -0.1, far: 0.5, tone: [lowPass(4500)] },
  )

  loop.arpeggio(ruan, `${ring} ${bout}`, '0 - 1 2 0 - 2 1', { gain: 0.1, side: 0.25, far: 0.15 })
  loop.arpeggio(pipa, dance, '0 2 3 2 1 2 3 2', { bar: 13, gain: 0.13, side: -0.28, far: 0.2 })
  loop.arpeggio(zheng, `${bout} ${ring}`, '0 2 3 4 3 2 4 3', { bar: 21, gain: 0.11, side: 0.28, far: 0.3 })
  for (const bar of [13, 21])
    loop.sweep(zheng, { from: 62, to: 88, seconds: 0.4 }, { bar, gain: 0.11, side: 0.2, far: 0.45 })
  loop.arpeggio(ruan, chords, '0 - - 0 - - 1 -', { octave: -1, gain: 0.16, far: 0.08 })
  loop.pad(chords, { gain: 0.04, far: 0.4 })

  loop.strike(() => wood(980), 'x..x..x.o.x.o.o.'.repeat(32), { gain: 0.17, side: 0.45, far: 0.25 })
  // Sixteen signs fill a bar, four to a beat, so this clapper falls on beats two and four, from
  // bar 13 to bar 28.
  loop.strike(() => wood(640), '....x.......x...'.repeat(16), { bar: 13, gain: 0.17, side: -0.45, far: 0.25 })
  loop.strike(
    seed => drum(82, { fall: 0.45, stick: 0.4, seed }),
    `${'x.....x...o.x...'.repeat(3)}x.....x.x.x.xoxo`.repeat(8),
    { gain: 0.26, far: 0.2 },
  )
  for (const bar of [5, 13, 21, 29]) loop.strike(() => gong(165, 2), 'x...', { bar, gain: 0.08, far: 0.4 })
  loop.finish(1.6)
  return loop
}
