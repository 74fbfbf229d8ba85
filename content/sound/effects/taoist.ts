// The sounds of the taoist's skills: paper charms, breath and spirits.
// Each has its level in decibels and a function that makes it from the building blocks in parts.ts. In `mix` each part
// has the second at which it starts, the sound and its loudness.
import { random } from '../../maps/random'
import { gong } from '../beats'
import { draw, mix, type Wave } from '../wave'
import { bells, bolt, type Effects, fire, glide, roomy, soften, splinters, thump, whoosh } from './parts'

/** A paper charm that is drawn and thrown. */
const talisman = (seed: number): Wave =>
  mix(
    [0, whoosh(0.05, [1800, 2600], { q: 0.8, seed }), 0.5],
    [0.045, whoosh(0.05, [2200, 3000], { q: 0.8, seed: seed + 1 }), 0.4],
    [0.07, whoosh(0.22, [900, 1900, 1300], { seed: seed + 2 }), 0.8],
  )

/** Bubbles of poison. */
function bubbles(count: number, seconds: number): Wave {
  const chance = random(11)
  return mix(
    ...Array.from({ length: count }, (): [number, Wave, number] => {
      const hz = 260 + 520 * chance()
      return [
        seconds * chance(),
        glide(0.05 + 0.06 * chance(), [hz, hz * 1.9], [1, 0.1], 0.3),
        0.5 + chance() / 2,
      ]
    }),
  )
}

/** The breath of a large creature, as a change in loudness. */
const growl = draw(0.9, t => Math.sin(2 * Math.PI * 31 * t + Math.sin(t * 40)))

export default {
  // 灵火符, a burning charm
  ds_lhhf: [
    -25,
    () => mix([0, talisman(3)], [0.1, fire(0.26, 6, 0.2), 0.35], [0.08, bells([86], 0, 0.3), 0.06]),
  ],
  // 施毒术, poison
  ds_sds: [
    -23,
    () => mix([0, bubbles(13, 0.5), 0.55], [0, whoosh(0.6, [700, 1100, 500], { q: 0.9, peak: 0.25 }), 0.45]),
  ],
  // 镇魂剑气, a sword of spirit
  ds_wjzq: [
    -23,
    () =>
      mix(
        [0, whoosh(0.45, [500, 1500, 2400, 900], { peak: 0.35, q: 2.2 })],
        [0.04, glide(0.4, [587, 880, 660], [1, 0.2, 0.1], 0.25), 0.14],
      ),
  ],
  // 隐身术, invisibility
  ds_yss: [
    -24,
    () =>
      roomy(
        mix(
          [0, whoosh(0.7, [2600, 1300, 500], { peak: 0.25, q: 2.5 }), 0.7],
          [0, bells([86, 83, 78, 74], 0.08, 0.6), 0.16],
        ),
        { echo: 0.5, ring: 0.9 },
      ),
  ],
  // 召唤神兽, the summoned beast
  ds_zhs: [
    -20,
    () =>
      roomy(
        mix(
          [0, gong(98, 1.3), 0.3],
          [
            0.1,
            glide(0.9, [70, 110, 62], [1, 0.9, 0.8, 0.7, 0.5, 0.4, 0.3, 0.2], 0.35).map(
              (x, i) => x * (0.7 + 0.3 * (growl[i] ?? 0)),
            ),
            0.7,
          ],
          [0.1, whoosh(0.8, [300, 800, 350], { q: 1, peak: 0.4 }), 0.5],
          [0.15, splinters(10, 0.6, [1400, 3200], 5), 0.08],
        ),
        { echo: 0.35, ring: 1 },
      ),
  ],
  // 紫气东来, healing
  ds_zys: [
    -21,
    () =>
      roomy(
        mix(
          [0, bells([74, 78, 81, 86], 0.1, 1.1), 0.45],
          [0, glide(0.9, [294, 370], [1, 0.25, 0.1], 0.4), 0.25],
          [0, whoosh(0.9, [600, 1300], { peak: 0.5, q: 1.5 }), 0.2],
        ),
        { echo: 0.45, ring: 1.1 },
      ),
  ],
  // 五雷符阵, five charms and their thunder
  ds_wlfz: [
    -20,
    () =>
      mix(
        ...[0, 0.07, 0.14, 0.21, 0.28].map((at, i): [number, Wave, number] => [at, talisman(i * 4 + 1), 0.5]),
        [0.36, soften(bolt(0.5, 4), 4500), 0.9],
        [0.37, thump(70, 0.4, { dust: 0.8 }), 0.8],
      ),
  ],
} satisfies Effects
