// Sounds that tell the player something: a critical hit, a reward, a new message.
// Each has its level in decibels and a function that makes it from the building blocks in parts.ts. In `mix` each part
// has the second at which it starts, the sound and its loudness. Bells, strings and the horn have MIDI pitches, all
// other sounds frequencies.
import { drum, gong, wood } from '../beats'
import { type PluckedKind, pluck, ruan, zheng } from '../strings'
import { hertz, lowPass, mix, through, type Wave } from '../wave'
import { horn, sing } from '../winds'
import { bells, blade, type Effects, glide, roomy, soften, splinters, thump, whoosh } from './parts'

/** A few strings of these MIDI pitches, `apart` seconds after each other. */
const strings = (kind: PluckedKind, pitches: number[], apart: number, seconds = 0.9): Wave =>
  mix(
    ...pitches.map((pitch, index): [number, Wave] => [
      index * apart,
      pluck(kind, { pitch, loud: 0.5 + index * 0.06, seconds, seed: index + 3 }),
    ]),
  )

/** The voice of a huge beast: a deep tone whose loudness trembles. */
const beastVoice = (): Wave =>
  glide(1.2, [58, 96, 82, 52], [1, 0.9, 0.85, 0.7, 0.6, 0.45, 0.35, 0.25, 0.18, 0.12], 0.3).map(
    (x, i) => x * (0.65 + 0.35 * Math.sin(i / 230 + 1.5 * Math.sin(i / 900))),
  )

export default {
  // a critical hit
  crit: [
    -21,
    () =>
      mix(
        [0, thump(95, 0.2, { dust: 1 })],
        [0, whoosh(0.12, [2600, 900], { peak: 0.1 }), 0.6],
        [0.01, soften(blade(1250, 0.4), 5500), 0.35],
      ),
  ],
  // the player is hit
  hurt: [
    -30,
    () =>
      mix([0, thump(150, 0.1, { dust: 0.7, seed: 3 })], [0, whoosh(0.09, [700, 320], { peak: 0.1 }), 0.5]),
  ],
  // the player dies
  fall: [
    -18,
    () =>
      roomy(
        mix(
          [0, glide(0.9, [294, 233, 147], [1, 0.5, 0.4, 0.2, 0.1], 0.12), 0.35],
          [0.1, drum(52, { fall: 1.1, stick: 0.2 }), 0.9],
          [0.1, gong(69, 2), 0.35],
          [0.55, thump(62, 0.4, { dust: 0.8 }), 0.5],
        ),
        { echo: 0.4, ring: 1.3 },
      ),
  ],
  // a boss comes into sight
  roar: [
    -18,
    () =>
      roomy(
        mix(
          [0, through(beastVoice(), lowPass(1800)), 0.8],
          [0.05, whoosh(1, [350, 900, 400], { q: 0.9, peak: 0.3 }), 0.45],
          [0, drum(48, { fall: 1, stick: 0.2 }), 0.7],
          [0, gong(62, 1.8), 0.25],
        ),
        { echo: 0.45, ring: 1.2 },
      ),
  ],
  // a rare item drops
  treasure: [
    -21,
    () =>
      roomy(mix([0, soften(blade(1450, 0.2), 5000), 0.6], [0.06, bells([81, 86, 90, 93], 0.07, 1), 0.5]), {
        echo: 0.3,
        ring: 0.8,
      }),
  ],
  // an attempt to improve something has succeeded
  won: [
    -22,
    () =>
      roomy(mix([0, strings(zheng, [69, 74, 78, 81], 0.055), 0.6], [0.2, bells([93], 0, 0.8), 0.25]), {
        echo: 0.25,
        ring: 0.7,
      }),
  ],
  // an attempt to improve something has failed
  lost: [-24, () => mix([0, strings(ruan, [62, 57], 0.13, 0.5), 0.7], [0.13, soften(wood(330), 1500), 0.5])],
  // a task is completed
  done: [
    -20,
    () =>
      roomy(
        mix(
          [0, strings(zheng, [62, 69, 74, 78], 0.09, 1.2), 0.6],
          [0.27, bells([86, 90], 0.06, 1.1), 0.25],
          [0.27, drum(82, { fall: 0.5 }), 0.35],
        ),
        { echo: 0.3, ring: 0.9 },
      ),
  ],
  // a private message arrives
  whisper: [
    -24,
    () =>
      // two jade beads that touch each other
      mix(
        ...([83, 78] as const).flatMap((pitch, index): [number, Wave, number][] => [
          [index * 0.1, bells([pitch], 0, 0.45), 1],
          [index * 0.1, wood(hertz(pitch - 12)), 0.5],
        ]),
      ),
  ],
  // a mail arrives
  letter: [
    -24,
    () =>
      mix(
        [0, whoosh(0.16, [1800, 3000, 2200], { q: 0.8 }), 0.7],
        [0.05, splinters(5, 0.1, [1800, 2600], 6), 0.15],
        [0.15, bells([81, 88], 0.09, 0.8), 0.4],
      ),
  ],
  // a daily event begins
  horn: [
    -17,
    () =>
      roomy(
        mix(
          [
            0,
            through(
              sing(
                horn,
                [
                  { start: 0, seconds: 0.45, pitch: 57, loud: 0.7 },
                  { start: 0.45, seconds: 1.3, pitch: 64, loud: 1 },
                ],
                1,
              ),
              lowPass(2600),
            ),
          ],
          [0.45, drum(55, { fall: 0.9 }), 0.5],
        ),
        { echo: 0.5, ring: 1.6 },
      ),
  ],
} satisfies Effects
