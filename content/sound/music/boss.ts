// Music of boss fights: driving drums, a hurried lute, a fiddle that calls and a flute that answers.
// How to read it: notation.ts explains the notes and chords, Loop.ts the instruments.
import { chime, drum, gong, shaker } from '../beats'
import { Loop } from '../Loop'
import { pipa, ruan, zheng } from '../strings'
import { hertz, lowPass } from '../wave'
import { dizi, erhu } from '../winds'

/**
 * Builds 40 bars from five parts of eight, which begin at bars 1, 9, 17, 25 and 33. The charge
 * comes twice, and its second time is the fullest: fiddle and flute play together there, over a
 * faster zheng. Before it, the calm part drops the shaker and the small drum, so that their return
 * is heard.
 */
export default function boss(): Loop {
  // A beat is a minute divided by 128, about 0.47 seconds, and a bar has four of them.
  const loop = new Loop({ beat: 60 / 128, bars: 40, key: 62 })
  // the chords of each part of the piece, one word for each bar
  const march = '6m b7M6m b7M 6m | 6m b7M6m 2m 3M'
  // Here each word is a single chord, while the march also has words such as b7M6m, where two
  // chords share one bar. Count words, not chords, when checking the length of a part.
  const charge = '6m 6m b7M 6m | 4M 2m 3M 6m'
  const answer = '4M 5M 6m 6m | 4M 2m 3M 3M'
  const calm = '2m 2m 6m 6m | b7M b7M 3M 3M'
  const chords = `${march} ${charge} ${answer} ${calm} ${charge}`
  // Shared by both fiddle melodies. The one at bar 33 sets its gain of 0.13 after the spread, and
  // it has to stay there: placed before it, the 0.18 from here would win.
  const fiddle = { gain: 0.18, side: -0.1, far: 0.35, tone: [lowPass(6000)] }

  // the same theme low on both instruments, like the steps of something huge
  for (const [kind, octave, side] of [
    [pipa, -1, -0.3],
    [zheng, -2, 0.3],
  ] as const)
    loop.pluck(
      kind,
      `6 6 01' 6 | b7 - 63 6 | b7 b7 02' b7 | 6 - 0 0 |
       6 6 01' 6 | b7 - 63 6 | 2' 1'7 6 1' | 7 - #5 -`,
      { octave, gain: 0.18, side, far: 0.3 },
    )
  loop.sing(
    erhu,
    `6 - - 71' | 7 6 3 - | b7 - - 61' | 6 - - 0 |
     1' - - 2'1' | 7 - 6 5 | 7 - #56 7 | 6 - - 0`,
    { bar: 9, ...fiddle },
  )
  loop.sing(
    dizi,
    `1' - 61' 2' | /2' - 3'2' 7 | /3' - 2'3' 5' | 3' - - 0 |
     4' - 3'2' 1' | /2' - 1'7 6 | 7 - #5 7 | /3' - - 0`,
    { bar: 17, gain: 0.17, side: 0.15, far: 0.45 },
  )
  // a calm part before the last charge
  loop.pluck(
    zheng,
    `~2 - 4 3 | 2 - 16, 2 | ~6, - 12 3 | 6 - - 0 | ~b7 - 2'b7 4' | 4' - 2' b7 | ~7 - #57 3' | ~3' - ~#5 -`,
    { bar: 25, gain: 0.24, side: -0.12, far: 0.4 },
  )
  loop.sing(
    dizi,
    `6 - - 71' | /2' 1' 7 6 | b7 - - 2'4' | /3' - - 0 |
     4' - - 3'2' | 2' 1' 7 6 | 7 - 2'7 #5 | 6 - - 0`,
    { bar: 33, gain: 0.19, side: 0.1, far: 0.4 },
  )
  loop.sing(erhu, `3 - - - | 1 - 3 - | 4 - 2 - | 1 - 3 - | 1 - - 6, | 6, - 2 - | 3 - - - | 1 - - 0`, {
    bar: 33,
    ...fiddle,
    gain: 0.13,
  })

  // The four parts cover 32 bars, from bar 9 to the end. The pattern is two bars long, so the two
  // figures take turns.
  loop.arpeggio(pipa, `${charge} ${answer} ${calm} ${charge}`, '0 2 0 3 0 2 3 2 | 0 2 0 3 4 3 2 0', {
    bar: 9,
    octave: -2,
    gain: 0.13,
    side: -0.28,
    far: 0.15,
  })
  // Sixteen steps to the bar, twice as many as the pipa plays, make the last charge feel faster at
  // the same beat.
  loop.arpeggio(zheng, charge, '0 2 3 4 5 4 3 2 4 3 5 4 3 4 2 3', {
    bar: 33,
    octave: -1,
    gain: 0.1,
    side: 0.25,
    far: 0.3,
  })
  for (const bar of [9, 33])
    loop.sweep(zheng, { from: 59, to: 88, seconds: 0.45 }, { bar, gain: 0.13, side: 0.2, far: 0.45 })
  loop.arpeggio(ruan, chords, '0 - 0 0 - 0 1 0', { octave: -2, gain: 0.16, far: 0.08 })
  loop.pad(chords, { gain: 0.045, far: 0.4 })

  const large = (seed: number) => drum(62, { fall: 0.7, seed })
  const small = (seed: number) => drum(147, { fall: 0.2, stick: 0.5, seed })
  // Three equal bars and a fuller fourth make 64 signs, or four bars. Six rounds therefore end
  // with bar 24, and the two rounds at bar 33 end with bar 40.
  const running = `${'x..x..x.x..x.oo.'.repeat(3)}x..x..x.xoxoxoxo`
  loop.strike(large, running.repeat(6), { gain: 0.38, far: 0.2 })
  // Fills the gap between the two runs: six sparse bars, then 32 signs that thicken into a roll
  // through bars 31 and 32 and lead straight into the charge at bar 33.
  loop.strike(large, `${'x.......x.....o.'.repeat(6)}x.o.x.o.xoxoxoxoxoxoxoxoxxxxxxxx`, {
    bar: 25,
    gain: 0.3,
    far: 0.25,
  })
  loop.strike(large, running.repeat(2), { bar: 33, gain: 0.38, far: 0.2 })
  for (const [bar, bars] of [
    [9, 16],
    [33, 8],
  ] as const)
    loop.strike(small, 'o.ooo.oox.ooo.oo'.repeat(bars), { bar, gain: 0.2, side: 0.3, far: 0.2 })
  loop.strike(seed => shaker(0.06, seed), 'o.x.o.x.'.repeat(48), { gain: 0.26, side: 0.45, far: 0.1 })
  loop.strike(seed => shaker(0.06, seed), 'o.x.o.x.'.repeat(16), {
    bar: 33,
    gain: 0.26,
    side: 0.45,
    far: 0.1,
  })
  // The gong marks both charges and the chime below marks the other three parts, so each part
  // opens with one of the two.
  for (const bar of [9, 33]) loop.strike(() => gong(123, 5), 'x...', { bar, gain: 0.07, far: 0.45 })
  for (const bar of [1, 17, 25])
    loop.strike(() => chime(hertz(86), 3), 'x...', { bar, gain: 0.035, side: 0.25, far: 0.6 })
  loop.finish(1.7)
  return loop
}
