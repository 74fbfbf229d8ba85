import type { MapPlan } from '../plan'

/** Light and colours of a map; colours are linear. */
export interface Mood {
  /** Towards the sun: right, down the map, up. */
  sun: readonly [number, number, number]
  constants: Record<string, string>
}

const v = (r: number, g: number, b: number) => `vec3(${r.toFixed(3)}, ${g.toFixed(3)}, ${b.toFixed(3)})`

const day: Mood = {
  sun: [-0.62, 0.06, 0.78],
  constants: {
    SUN: v(1.5, 1.3, 0.98),
    SKYLIGHT: v(0.46, 0.58, 0.74),
    BOUNCE: v(0.2, 0.19, 0.13),
    FILL: v(0.23, 0.22, 0.21),
    OWN: '1.5',
    MOSS: v(0.3, 0.4, 0.18),
    WATER_NEAR: v(0.15, 0.42, 0.4),
    WATER_FAR: v(0.025, 0.15, 0.21),
    SKY_LOW: v(0.1, 0.33, 0.35),
    SKY_HIGH: v(0.25, 0.54, 0.55),
    SPARK: v(0.2, 0.3, 0.3),
    FOAM: v(0.72, 0.88, 0.86),
  },
}

export const moods: Record<MapPlan['mood'], Mood> = {
  day,
  sky: {
    sun: day.sun,
    constants: {
      ...day.constants,
      SUN: v(1.5, 1.36, 1.1),
      SKYLIGHT: v(0.52, 0.64, 0.86),
      BOUNCE: v(0.26, 0.28, 0.32),
    },
  },
  cave: {
    sun: [-0.5, 0.1, 0.86],
    constants: {
      ...day.constants,
      SUN: v(0.42, 0.5, 0.74),
      SKYLIGHT: v(0.2, 0.24, 0.42),
      BOUNCE: v(0.05, 0.07, 0.1),
      FILL: v(0.06, 0.07, 0.1),
      OWN: '2.2',
      MOSS: v(0.16, 0.27, 0.3),
      WATER_NEAR: v(0.05, 0.5, 0.5),
      WATER_FAR: v(0.01, 0.12, 0.2),
      SKY_LOW: v(0.03, 0.1, 0.16),
      SKY_HIGH: v(0.05, 0.16, 0.24),
      SPARK: v(0.1, 0.5, 0.5),
      FOAM: v(0.2, 0.7, 0.7),
    },
  },
}
