// Music of battles between guilds: horns, great drums, and in the middle a song about home.
// How to read it: notation.ts explains the notes and chords, Loop.ts the instruments.
import { drum, gong, shaker } from '../beats'
import { Loop } from '../Loop'
import { pipa, ruan, zheng } from '../strings'
import { lowPass } from '../wave'
import { dizi, erhu, horn } from '../winds'

/**
 * Builds 32 bars from five parts, which begin at bars 1, 5, 13, 21 and 29. The horn calls of the
 * field frame the piece, and the march comes before and after the song of home. During home the
 * pipa and the small drum are silent and the large drum thins out, which leaves room for the
 * flute.
 */
export default function war(): Loop {
  const loop = new Loop({ beat: 0.625, bars: 32, key: 60 })
  // the chords of each part of the piece, one word for each bar
  const field = '6 6 4 5'
  const march = '6 1 4 6 | 4 1 5 6'
  const home = '4 5 3 6 | 4 1 5 5'
  const chords = `${field} ${march} ${home} ${march} ${field}`

  // Eight bars used three times: by the fiddle at bars 5 and 21, and by the horn at bar 21. The
  // last two sound together, so a changed note changes both. In 6,--1 the first note holds three
  // quarters of the beat and the second takes the rest.
  const tune = `6, - 6,--1 2 | /3 - - 5 | 6 - 5--3 2 | 3 - - 0 |
     6 - 6--1' 5 | 3 - 2--3 5 | 2 - 3--2 1 | 6, - - 0`
  // Defaults for the horns. Whatever a call sets after the spread replaces them, such as the side
  // of the two opening horns or the stronger gain of 0.19 when the horn takes the tune.
  const brass = { gain: 0.13, side: 0.12, far: 0.4, tone: [lowPass(2600)] }
  const fiddle = { gain: 0.13, side: -0.15, far: 0.4, tone: [lowPass(5000)] }
  // Two horns call from opposite sides. The second waits until the third beat of its second bar,
  // while the first still holds its long note.
  for (const bar of [1, 29]) {
    loop.sing(horn, `6, - 3 - | 3 - - 0 | 1 - 6, - | 2 - 5, 0`, { bar, ...brass, side: -0.35 })
    loop.sing(horn, `0 0 0 0 | 0 0 3--3 5 | 6 - - 0 | 5 - 2 0`, { bar, ...brass, side: 0.35 })
  }
  for (const bar of [5, 21]) loop.sing(erhu, tune, { bar, ...fiddle })
  loop.sing(horn, `6, - - - | 1 - - 0 | 6, - - - | 6, - 3 0 | 6, - - - | 1 - 0 0 | 5, - - - | 6, - - 0`, {
    bar: 5,
    ...brass,
  })
  // the song of the login screen, as a memory of home
  loop.sing(
    dizi,
    `6 - 56 1' | /2' - - 1'2' | 3' ^5' 3' 2'1' | 6 - 0 56 |
     1' - 61' 2' | /3' - - 2'3' | 5' - 3'2' 1' | /2' - - 0`,
    { bar: 13, gain: 0.17, side: 0.12, far: 0.6 },
  )
  loop.sing(erhu, `1 - - - | 2 - - 0 | 3 - - 2 | 1 - - 0 | 1 - 6, - | 5, - 1 - | 2 - - 1 | 2 - 5 0`, {
    bar: 13,
    ...fiddle,
    gain: 0.1,
  })
  // now the horns have the tune, and the flute flies above them
  loop.sing(horn, tune, { bar: 21, ...brass, gain: 0.19 })
  loop.sing(
    dizi,
    `3 - - 5--6 | 5 - 35 3 | 1' - - 6 | /6 - 56 1' |
     1' - - 2' | 1' - 5 3 | 5 - 6--5 3 | 6 - - 0`,
    { bar: 21, octave: 1, gain: 0.12, side: 0.15, far: 0.5 },
  )

  loop.arpeggio(pipa, `${field} ${march}`, '0 - 0 2 0 - 3 2', {
    octave: -1,
    gain: 0.15,
    side: -0.45,
    far: 0.2,
  })
  loop.arpeggio(zheng, home, '0 2 3 4 5 4 3 2', { bar: 13, octave: -1, gain: 0.14, side: -0.2, far: 0.35 })
  // Resumes after the eight bars of zheng and fills the rests of the earlier pattern, so the
  // return of the march is busier.
  loop.arpeggio(pipa, `${march} ${field}`, '0 2 0 3 0 2 3 2', {
    bar: 21,
    octave: -1,
    gain: 0.15,
    side: -0.45,
    far: 0.2,
  })
  for (const bar of [13, 21])
    loop.sweep(zheng, { from: 57, to: 86, seconds: 0.5 }, { bar, gain: 0.12, side: 0.2, far: 0.5 })
  loop.arpeggio(ruan, chords, '0 - 0 - 0 - 1 -', { octave: -2, gain: 0.19, far: 0.1 })
  loop.pad(chords, { gain: 0.05, far: 0.45 })

  const large = (seed: number) => drum(55, { fall: 0.9, seed })
  const small = (seed: number) => drum(131, { fall: 0.22, stick: 0.5, seed })
  // Four bars, the last with a busier ending. Three rounds make twelve bars, which fits both bars
  // 1 to 12 and bars 21 to 32.
  const steps = `${'x...x...x.o.x...'.repeat(3)}x...x...x.o.xoxx`
  loop.strike(large, steps.repeat(3), { gain: 0.35, far: 0.28 })
  // Seven sparse bars and one that builds up cover bars 13 to 20, exactly the gap between the two
  // runs of steps.
  loop.strike(large, `${'x.......o.......'.repeat(7)}x...x...x.x.xxxx`, { bar: 13, gain: 0.28, far: 0.3 })
  loop.strike(large, steps.repeat(3), { bar: 21, gain: 0.35, far: 0.28 })
  for (const [bar, bars] of [
    [1, 12],
    [21, 12],
  ] as const)
    loop.strike(small, 'o..oo..oo.o.oooo'.repeat(bars), { bar, gain: 0.18, side: 0.3, far: 0.25 })
  // One stroke and 63 silent signs make four bars, so the eight rounds sound at bars 1, 5, 9 and
  // so on up to 29.
  loop.strike(seed => shaker(0.35, seed), `x...............${'.'.repeat(48)}`.repeat(8), {
    gain: 0.2,
    side: 0.3,
    far: 0.4,
  })
  for (const bar of [1, 13, 21]) loop.strike(() => gong(110, 6), 'x...', { bar, gain: 0.08, far: 0.45 })
  loop.finish(2.2)
  return loop
}
