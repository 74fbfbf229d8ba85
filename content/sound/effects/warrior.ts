// The sounds of the warrior's skills: steel, weight and a little fire.
// Each has its level in decibels and a function that makes it from the building blocks in parts.ts. In `mix` each part
// has the second at which it starts, the sound and its loudness.
import { drum } from '../beats'
import { mix, type Wave } from '../wave'
import { blade, type Effects, fire, glide, roomy, soften, thump, whoosh } from './parts'

/** A stroke with a burning sword; `high` raises its pitch, as for women. */
const flaming = (high: number): Wave =>
  mix(
    [0, whoosh(0.3, [500 * high, 1900 * high, 800 * high]), 0.8],
    [0.1, fire(0.6, 5, 0.12), 1],
    [0.12, thump(85 * high, 0.25), 0.7],
    [0.1, blade(1300 * high, 0.35), 0.16],
  )

export default {
  // 破风斩, a plain stroke
  zs_ptgj: [
    -25,
    () =>
      mix(
        [0, whoosh(0.2, [500, 1700, 700], { peak: 0.45, q: 1 })],
        [0.07, soften(blade(1480, 0.34), 5000), 0.2],
        [0.08, thump(140, 0.08), 0.25],
      ),
  ],
  // 半月斩, a wide stroke
  zs_byz: [
    -23,
    () =>
      mix(
        [0, whoosh(0.38, [350, 1400, 1700, 500], { peak: 0.5, q: 1 })],
        [0.12, soften(blade(1245, 0.5), 5000), 0.22],
      ),
  ],
  // 贯日刺, a thrust
  zs_csjf: [
    -23,
    () =>
      mix(
        [0, whoosh(0.17, [600, 2400], { peak: 0.75, q: 1.2 })],
        [0.11, soften(blade(1660, 0.28), 6000), 0.3],
        [0.11, thump(120, 0.09), 0.4],
      ),
  ],
  // 野蛮冲撞, a charge
  zs_ymcz: [
    -20,
    () =>
      mix(
        [0, whoosh(0.32, [180, 420, 1100], { peak: 0.85, q: 0.9 }), 0.9],
        [0.24, thump(68, 0.38, { dust: 0.9 }), 1],
        [0.24, blade(780, 0.2), 0.2],
      ),
  ],
  // 烈焰斩, the burning stroke: a neutral version, and those of women (0) and men (1)
  zs_lhjf: [-20, () => flaming(1.05)],
  zs_lhjf_0: [-20, () => flaming(1.16)],
  zs_lhjf_1: [-20, () => flaming(0.94)],
  // 旋龙舞, a whirl of three strokes
  zs_lwjd: [
    -21,
    () =>
      mix(
        [0, whoosh(0.26, [500, 1700, 700], { seed: 1 }), 0.7],
        [0.15, whoosh(0.26, [600, 2000, 800], { seed: 2 }), 0.85],
        [0.3, whoosh(0.36, [700, 2400, 500], { seed: 3 }), 1],
        [0.34, thump(72, 0.32), 0.7],
      ),
  ],
  // 战神怒, the fury of the god of war
  zs_ktz: [
    -18,
    () =>
      roomy(
        mix(
          [0, whoosh(0.24, [200, 700, 1800], { peak: 0.85 }), 0.7],
          [0.18, drum(58, { fall: 0.8 }), 1],
          [0.18, glide(0.7, [98, 131, 110], [1, 0.8, 0.6, 0.45, 0.3, 0.2, 0.12], 0.2), 0.4],
          [0.2, thump(60, 0.5, { dust: 1 }), 0.5],
        ),
        { echo: 0.3, ring: 0.8 },
      ),
  ],
} satisfies Effects
