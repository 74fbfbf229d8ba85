// Music of caves: falling drops, a hum in the rock, and a low flute.
// How to read it: notation.ts explains the notes and chords, Loop.ts the instruments.
import { chime, drum } from '../beats'
import { glide } from '../effects/parts'
import { Loop } from '../Loop'
import { ruan, zheng } from '../strings'
import { hertz, lowPass } from '../wave'
import { erhu, xiao } from '../winds'

export default function cave(): Loop {
  const loop = new Loop({ beat: 0.875, bars: 24, key: 60 })
  // the chords of each part of the piece, one word for each bar
  const dark = '6m b7M 6m 6m'
  const song = '6m 4M b7M 6m | 2m 6m b7M 3M'
  const lake = '4M 1M 5M 6m | 4M 1M b7M 3M'
  const chords = `${dark} ${song} ${lake} ${dark}`

  loop.sing(
    xiao,
    `6, - - 12 | 1 - - 0 | /2 - 1b7, 1 | 6, - - 0 |
     2 - 34 6 | /3 - 12 3 | 4 - 32 1 | 7, - - 0`,
    { bar: 5, gain: 0.2, side: 0.08, far: 0.75 },
  )
  loop.pluck(zheng, `6 - - 3 | 4 - - - | 3 - 1 - | 6, - - 0`, { gain: 0.15, side: -0.12, far: 0.8 })
  // a brighter part, for the underground lake
  loop.pluck(
    zheng,
    `1' - 65 6 | /5 - - 35 | 2' - 1'7 5 | ^6 - 3 - |
     /1' - 64 1' | 5 - 32 3 | 4 - ~2 - | ~3 - - 0`,
    { bar: 13, gain: 0.26, side: -0.12, far: 0.6 },
  )
  loop.sing(
    erhu,
    `1 - - - | 3 - - 0 | 2 - - - | 1 - - 0 |
     6, - - - | 1 - - - | b7, - - - | 7, - - 0`,
    { bar: 13, gain: 0.075, side: -0.25, far: 0.65, tone: [lowPass(3000)] },
  )
  loop.sing(xiao, `6 - 53 2 | /4 - - 2 | 3 - 21 b7, | 6, - - 0`, {
    bar: 21,
    gain: 0.17,
    side: 0.08,
    far: 0.8,
  })

  loop.arpeggio(ruan, `${dark} ${song}`, '0 - 1 - - 2 - 1', { octave: -1, gain: 0.15, side: 0.2, far: 0.3 })
  loop.arpeggio(ruan, lake, '0 - 2 1 3 - 2 -', { bar: 13, octave: -1, gain: 0.13, side: 0.2, far: 0.3 })
  loop.arpeggio(ruan, dark, '0 - 1 - - 2 - 1', { bar: 21, octave: -1, gain: 0.15, side: 0.2, far: 0.3 })
  loop.arpeggio(ruan, chords, '0 - - -', { octave: -2, gain: 0.2, far: 0.2 })
  loop.pad(chords, { gain: 0.075, far: 0.6 })
  loop.strike(
    seed => drum(55, { fall: 1.2, stick: 0.1, seed }),
    `${'x..o............'.repeat(3)}x..o........o...`.repeat(6),
    { gain: 0.17, far: 0.4 },
  )
  // falling drops: on the right they repeat after three bars, until bar 18, and on the left after four
  for (const [signs, hz, side] of [
    ['..........x.................................o...', 1250, 0.5],
    ['.......o........................x.o.............................', 950, -0.45],
  ] as const)
    loop.strike(() => glide(0.1, [hz, hz * 1.7], [1, 0.12], 0.2), signs.repeat(6), {
      gain: 0.035,
      side,
      far: 1.6,
    })
  for (const [bar, pitch] of [
    [1, 69],
    [5, 76],
    [13, 72],
    [20, 76],
    [21, 69],
  ] as const)
    loop.strike(() => chime(hertz(pitch), 6), 'x...', { bar, gain: 0.045, side: 0.25, far: 0.7 })
  loop.finish(4)
  return loop
}
