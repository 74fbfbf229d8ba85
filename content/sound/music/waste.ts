// Music of deserts and ruins: camel bells, a distant fiddle, a lute by the fire.
// How to read it: notation.ts explains the notes and chords, Loop.ts the instruments.
import { chime, drum, shaker } from '../beats'
import { Loop } from '../Loop'
import { pipa, ruan, zheng } from '../strings'
import { hertz, lowPass } from '../wave'
import { erhu, xiao } from '../winds'

export default function waste(): Loop {
  const loop = new Loop({ beat: 0.625, bars: 32, key: 60 })
  // the chords of each part of the piece, one word for each bar
  const road = '2M 2M b3M 2M'
  const song = '2M 2M b3M 2M | 5m 1m b3M 2M'
  const fire = '5m 2M 1m 5m | b3M 1m b3M 2M'
  const chords = `${road} ${song} ${fire} ${song} ${road}`

  // a scale of the far west: a small step, then a wide one
  for (const [bar, octave] of [
    [1, 0],
    [29, -1],
  ] as const)
    loop.pluck(pipa, `2 - b32 #4 | 2 - - 0 | 5 #4b3 5 #4b3`, {
      bar,
      octave,
      gain: 0.2,
      side: -0.15,
      far: 0.4,
    })
  const far = `6 - - 5#4 | /#4 - b3 2 | 5 - - 6b7 | /6 - - 0`
  const fiddle = { gain: 0.15, side: -0.1, far: 0.45, tone: [lowPass(4500)] }
  loop.sing(erhu, `${far} | b7 - - 61' | /1' - b76 5 | 5 - #4b3 #4 | 2 - - 0`, { bar: 5, ...fiddle })
  loop.pluck(
    pipa,
    `55 #45 b7 65 | #4 - 6#4 2 | 1b3 55 #45 b3 | ~2 - - 0 |
     b35 b7b7 65 #4 | 5 - b31 b3 | 55 #4b3 55 #4b3 | ~2 - - 0`,
    { bar: 13, gain: 0.24, side: -0.15, far: 0.3 },
  )
  loop.sing(
    xiao,
    `0 0 0 0 | 0 0 0 0 | 0 0 0 0 | 0 0 56 b76 |
     5 - - 0 | 0 0 0 0 | 0 0 0 0 | 0 0 2b3 #45`,
    { bar: 13, gain: 0.15, side: 0.15, far: 0.6 },
  )
  loop.sing(erhu, `${far} | b7 - 1'2' b3' | /b3' - 2'1' b7 | 5 - #4b3 #4 | 2 - - 0`, { bar: 21, ...fiddle })
  // the flute answers where the fiddle breathes
  loop.sing(
    xiao,
    `0 0 0 0 | 0 0 0 0 | 0 0 0 0 | 0 6b7 1' b76 |
     5 - - 0 | 0 0 0 0 | 0 0 0 0 | 0 6b7 65 #4b3`,
    { bar: 21, gain: 0.13, side: 0.15, far: 0.6 },
  )
  loop.sing(xiao, `2 - - 0`, { bar: 29, gain: 0.13, side: 0.15, far: 0.6 })

  loop.arpeggio(pipa, `${road} ${song}`, '0 - 2 1 - 2 3 - | 0 - 2 1 - 3 2 1', {
    octave: -1,
    gain: 0.13,
    side: -0.45,
    far: 0.2,
  })
  loop.arpeggio(zheng, fire, '0 - 3 - 4 - 2 -', { bar: 13, octave: -1, gain: 0.12, side: 0.25, far: 0.35 })
  loop.arpeggio(pipa, `${song} ${road}`, '0 3 2 1 3 2 3 1 | 0 3 2 1 4 3 2 1', {
    bar: 21,
    octave: -1,
    gain: 0.12,
    side: -0.45,
    far: 0.2,
  })
  loop.arpeggio(ruan, chords, '0 - - 0 - - 1 -', { octave: -2, gain: 0.21, far: 0.1 })
  loop.pad(chords, { gain: 0.045, far: 0.45 })
  // the steps of the camels, and their bells
  loop.strike(seed => drum(73, { fall: 0.5, stick: 0.25, seed }), 'x.....o.....o...'.repeat(32), {
    gain: 0.27,
    far: 0.25,
  })
  loop.strike(seed => drum(147, { fall: 0.18, stick: 0.5, seed }), '......o...o...oo'.repeat(24), {
    bar: 5,
    gain: 0.16,
    side: 0.3,
    far: 0.25,
  })
  loop.strike(() => chime(hertz(86), 0.9), '....o.......o...'.repeat(32), {
    gain: 0.035,
    side: 0.4,
    far: 0.4,
  })
  loop.strike(seed => shaker(0.08, seed), '..o...o...o...o.'.repeat(16), {
    bar: 13,
    gain: 0.2,
    side: 0.45,
    far: 0.15,
  })
  loop.finish(2.2)
  return loop
}
