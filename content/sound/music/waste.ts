// Sand, ash and old walls: the bells of a caravan, a fiddle that looks far ahead, a lute by the fire.
import { chime, drum, shaker } from '../beats'
import { Loop } from '../Loop'
import { pipa, ruan, zheng } from '../strings'
import { bell, hertz, lowPass } from '../wave'
import { erhu, xiao } from '../winds'

export default function waste(): Loop {
  const loop = new Loop(0.625, 32, 60)
  const road = '2 2 5 2'
  const song = '2 6 5 2 | 2 5 3 2'
  const fire = '6 3 4 6 | 1 3 5 2'
  const all = `${road} ${song} ${fire} ${song} ${road}`

  const far = `6 - - 56 | /1' - 65 3 | 5 - - 35 | 2 - - 0 |
     2 - 35 6 | /2' - 1'6 5 | 6 1'6 5 3 | 2 - - 0`
  const fiddle = { gain: 0.15, side: -0.1, far: 0.45, tone: [bell(1100, 3), lowPass(4500)] }
  loop.sing(erhu, far, { bar: 5, ...fiddle })
  loop.pluck(
    pipa,
    `66 1'6 55 65 | 3 - 23 5 | 66 56 1' 6 | ~3 - - 0 |
     55 65 33 53 | 2 - 35 2 | 22 35 66 53 | ~2 - - 0`,
    { bar: 13, gain: 0.24, side: -0.15, far: 0.3 },
  )
  loop.sing(
    xiao,
    `0 0 0 0 | 0 0 0 56 | /1' - 65 6 | 3 - - 0 |
     0 0 0 0 | 0 0 0 35 | /2' - 1'6 5 | 2 - - 0`,
    { bar: 13, gain: 0.15, side: 0.15, far: 0.6 },
  )
  loop.sing(erhu, far, { bar: 21, ...fiddle })
  // the flute answers where the fiddle breathes
  loop.sing(
    xiao,
    `0 0 0 0 | 0 0 0 0 | 0 0 0 61' | /2' - 1'6 5 |
     6 - - 0 | 0 0 0 0 | 0 0 0 56 | /1' - 65 3`,
    { bar: 21, gain: 0.13, side: 0.15, far: 0.6 },
  )
  loop.sing(xiao, `2 - - 0`, { bar: 29, gain: 0.13, side: 0.15, far: 0.6 })

  loop.arpeggio(pipa, `${road} ${song}`, '0 - 2 1 - 2 3 - | 0 - 2 1 - 3 2 1', {
    octave: -1,
    gain: 0.13,
    side: -0.28,
    far: 0.2,
  })
  loop.arpeggio(zheng, fire, '0 - 3 - 4 - 2 -', { bar: 13, octave: -1, gain: 0.12, side: 0.25, far: 0.35 })
  loop.arpeggio(pipa, `${song} ${road}`, '0 3 2 1 3 2 3 1 | 0 3 2 1 4 3 2 1', {
    bar: 21,
    octave: -1,
    gain: 0.12,
    side: -0.28,
    far: 0.2,
  })
  loop.arpeggio(ruan, all, '0 - - 0 - - 1 -', { octave: -2, gain: 0.21, far: 0.1 })
  loop.pad(all, { gain: 0.045, far: 0.45 })
  // the steps of the camels, and their bells
  loop.strike(seed => drum(84, { fall: 0.5, stick: 0.25, seed }), 'x.....o.....o...'.repeat(32), {
    gain: 0.2,
    far: 0.25,
  })
  loop.strike(seed => drum(170, { fall: 0.18, stick: 0.5, seed }), '......o...o...oo'.repeat(24), {
    bar: 5,
    gain: 0.08,
    side: 0.2,
    far: 0.25,
  })
  loop.strike(() => chime(hertz(91), 0.9), '....o.......o...'.repeat(32), {
    gain: 0.022,
    side: 0.4,
    far: 0.4,
  })
  loop.strike(seed => shaker(0.08, seed), '..o...o...o...o.'.repeat(16), {
    bar: 13,
    gain: 0.1,
    side: 0.35,
    far: 0.15,
  })
  loop.finish(2.2)
  return loop
}
