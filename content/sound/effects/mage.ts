// The sounds of the mage's skills: lightning, fire and ice.
// Each has its level in decibels and a function that makes it from the building blocks in parts.ts. In `mix` each part
// has the second at which it starts, the sound and its loudness.
import { mix } from '../wave'
import { bells, bolt, type Effects, fire, glide, roomy, soften, splinters, thump, whoosh } from './parts'

export default {
  // 雷电术, a bolt of lightning
  fs_lds: [-25, () => mix([0, soften(bolt(0.32, 3), 4500)], [0.01, thump(95, 0.16, { dust: 0.3 }), 0.5])],
  // 疾光术, a beam of light
  fs_jgdy: [
    -23,
    () =>
      mix(
        [0, glide(0.4, [1500, 900, 330], [1, 0.5, 0.35, 0.25, 0.15], 0.08), 0.4],
        [0, whoosh(0.42, [3200, 2200, 800], { peak: 0.12, q: 2 }), 0.7],
        [0, bolt(0.25, 8), 0.4],
      ),
  ],
  // 火墙, a wall of fire
  fs_hq: [-21, () => mix([0, whoosh(0.4, [250, 900, 500], { q: 0.8 }), 0.8], [0.08, fire(0.95, 2)])],
  // 冰咆哮, an ice storm
  fs_bpx: [
    -21,
    () =>
      roomy(
        mix(
          [0, whoosh(0.45, [600, 1500, 3000], { peak: 0.35, q: 1 }), 0.7],
          [0.12, splinters(26, 0.5, [1300, 5200], 7), 0.5],
          [0.12, thump(90, 0.22), 0.6],
        ),
        { echo: 0.25, ring: 0.6 },
      ),
  ],
  // 流星火雨, a rain of meteors
  fs_lxhy: [
    -19,
    () =>
      mix(
        [0, whoosh(0.4, [2600, 1300, 500], { peak: 0.8, q: 2.5 }), 0.6],
        [0.32, thump(66, 0.35, { dust: 1, seed: 2 }), 0.9],
        [0.34, fire(0.9, 4, 0.08), 0.8],
        [0.47, thump(78, 0.28, { dust: 1, seed: 3 }), 0.6],
        [0.63, thump(60, 0.4, { dust: 1, seed: 4 }), 0.8],
      ),
  ],
  // 魔法盾, the magic shield
  fs_mfd: [
    -22,
    () =>
      roomy(
        mix(
          [0, glide(0.75, [147, 220, 294], [1, 0.5, 0.4, 0.2, 0.15], 0.5), 0.5],
          [0.05, whoosh(0.6, [500, 1500, 2500], { peak: 0.6, q: 3 }), 0.5],
          [0.3, bells([74, 81], 0.05, 0.9), 0.25],
        ),
        { echo: 0.35, ring: 0.8 },
      ),
  ],
  // 天雷劫, a thunderstorm
  fs_tlj: [
    -17,
    () =>
      roomy(
        mix(
          [0, bolt(0.5, 1, 4200), 1],
          [0.13, bolt(0.7, 6, 2400), 0.8],
          [0.02, thump(52, 0.9, { dust: 1 }), 0.9],
          [0.3, soften(fire(1, 12, 0.1), 300), 1],
        ),
        { echo: 0.4, ring: 1.3 },
      ),
  ],
} satisfies Effects
