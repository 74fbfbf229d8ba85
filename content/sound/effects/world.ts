// Sounds of the interface and the world: buttons, steps, doors, coins.
// Each has its level in decibels and a function that makes it from the building blocks in parts.ts. In `mix` each part
// has the second at which it starts, the sound and its loudness.
import { drum, gong, struck } from '../beats'
import { pluck, zheng } from '../strings'
import { band, draw, lowPass, mix, noise, rise, strike, swell, type Wave } from '../wave'
import { bells, blade, type Effects, glide, roomy, soften, splinters, thump, whoosh } from './parts'

/** A footstep: the heel comes down, then, `between` seconds later, the sole. */
function step(hz: number, between: number, seed: number): Wave {
  const next = noise(seed)
  const ground = band(0.7)
  const grit = lowPass(2200)
  return draw(between + 0.12, t => {
    const heel = strike(t, 0.004, 0.07)
    const sole = 0.55 * strike(t - between, 0.008, 0.08)
    const x = next()
    return (
      ground(x, hz) * (heel + sole) * 2 +
      0.12 * grit(x) * sole +
      0.22 * heel * Math.sin(2 * Math.PI * 85 * t) * (1 - rise(t, 0.08, 0.12))
    )
  })
}

/** A stone door grinding open. */
function stoneDoor(): Wave {
  const next = noise(4)
  const stone = band(1.1)
  const deep = lowPass(140)
  return draw(1.5, t => {
    // it sticks and slips again and again
    const jolt = 0.65 + 0.35 * Math.sin(t * 47 + 2.5 * Math.sin(t * 13))
    const x = next()
    return (stone(x, 240 + 60 * Math.sin(t * 5)) * 2.2 * jolt + deep(x) * 6) * swell(t, 0.3, 1.45)
  })
}

/** A quick run over strings of these MIDI pitches, `apart` seconds after each other. */
const glissando = (pitches: number[], apart: number): Wave =>
  mix(
    ...pitches.map((pitch, index): [number, Wave] => [
      index * apart,
      pluck(zheng, { pitch, loud: 0.5 + index * 0.03, seconds: 1.3, seed: index + 1 }),
    ]),
  )

export default {
  click: [
    -26,
    () =>
      struck(
        1180,
        [
          [0.43, 0.5, 0.035],
          [1, 1, 0.05],
          [2.42, 0.35, 0.03],
          [4.1, 0.12, 0.012],
        ],
        0.07,
        0.0015,
      ),
  ],
  walk: [-36, () => step(330, 0.07, 2)],
  run: [-33, () => step(420, 0.045, 3)],
  stonedoor: [-20, () => roomy(mix([0, stoneDoor()], [1.25, thump(58, 0.5), 0.8]), { echo: 0.3, ring: 1 })],
  levelup: [
    -17,
    () =>
      roomy(
        mix(
          [0, glissando([62, 64, 66, 69, 71, 74, 76, 78, 81, 83, 86], 0.045), 0.5],
          [0.5, bells([86, 90, 93], 0.07, 1.4), 0.45],
          [0.5, drum(74, { fall: 0.7 }), 0.6],
          [0.5, gong(147, 1.6), 0.18],
        ),
        { echo: 0.35, ring: 1.2 },
      ),
  ],
  transfer: [
    -21,
    () =>
      roomy(
        mix(
          [0, whoosh(0.8, [300, 900, 2600, 1500], { peak: 0.55, q: 2 })],
          [0.1, glide(0.7, [294, 440, 880], [1, 0.3, 0.1], 0.5), 0.18],
          [0.35, splinters(14, 0.5, [1500, 4200], 3), 0.12],
        ),
        { echo: 0.4, ring: 1 },
      ),
  ],
  // the player hits his target
  hit: [
    -25,
    () => mix([0, thump(110, 0.11, { dust: 0.9 })], [0, whoosh(0.07, [1600, 700], { peak: 0.1 }), 0.5]),
  ],
  // the target of the player dies
  die: [
    -25,
    () =>
      mix(
        [0, glide(0.32, [210, 150, 70], [1, 0.6, 0.4, 0.3, 0.15], 0.08), 0.5],
        [0.02, whoosh(0.42, [900, 500, 220], { peak: 0.2, q: 0.9 }), 0.8],
        [0.2, thump(75, 0.2), 0.6],
      ),
  ],
  // an item falls to the ground
  drop: [
    -27,
    () =>
      soften(mix([0, blade(1450, 0.16)], [0.085, blade(1720, 0.12), 0.5], [0, thump(160, 0.06), 0.7]), 5000),
  ],
  coin: [
    -25,
    () =>
      soften(mix([0, blade(1568, 0.2)], [0.06, blade(2093, 0.32), 0.75], [0, thump(230, 0.05), 0.35]), 6500),
  ],
  revive: [
    -19,
    () =>
      roomy(
        mix(
          [0, whoosh(1, [250, 600, 1400], { peak: 0.7, q: 1.5 }), 0.35],
          [0.1, glide(1.2, [147, 220], [1, 0.4, 0.2], 0.6), 0.3],
          [0.25, bells([69, 74, 78, 81, 86], 0.13, 1.3), 0.4],
        ),
        { echo: 0.45, ring: 1.4 },
      ),
  ],
} satisfies Effects
