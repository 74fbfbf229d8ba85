// The light and colours of each landscape, as constants of the shaders.
import type { Mood } from '../moods'

interface Look {
  /** Direction to the sun: right, towards the viewer, up. */
  sun: readonly [number, number, number]
  /**
   * The constants by their names in the shaders; `day` says what each is for. Colours of light are linear, colours of
   * ground are as they appear on the screen (sRGB). Single numbers are texts with a dot, as the shaders need them.
   */
  constants: Record<string, string>
}

/** A colour as the shaders write it: red, green and blue. */
const v = (r: number, g: number, b: number) => `vec3(${r.toFixed(3)}, ${g.toFixed(3)}, ${b.toFixed(3)})`

const day: Look = {
  sun: [-0.62, 0.06, 0.78],
  constants: {
    // light: from the sun, from the sky, thrown back by the ground, and a soft one from the camera
    SUN: v(1.5, 1.3, 0.98),
    SKYLIGHT: v(0.46, 0.58, 0.74),
    BOUNCE: v(0.2, 0.19, 0.13),
    FILL: v(0.23, 0.22, 0.21),
    // brightness of what glows by itself, such as flames
    OWN: '1.5',
    // what grows or lies on rocks
    MOSS: v(0.3, 0.4, 0.18),

    // each kind of ground has all colours from ..LOW to ..HIGH, and patches of ..DRY or ..GROWTH
    MEADOW_LOW: v(0.255, 0.435, 0.185),
    MEADOW_HIGH: v(0.52, 0.645, 0.255),
    MEADOW_DRY: v(0.6, 0.6, 0.27),
    // how much of the ground is blades of grass, from 0 to 1
    GRASS: '1.',
    // paths, and the pebbles on them
    DIRT_LOW: v(0.53, 0.405, 0.265),
    DIRT_HIGH: v(0.72, 0.585, 0.4),
    PEBBLE: v(0.66, 0.62, 0.54),
    SAND_LOW: v(0.72, 0.63, 0.43),
    SAND_HIGH: v(0.86, 0.78, 0.57),
    // steep sides; in caves and over clouds they have only the first of these colours
    CLIFF_LOW: v(0.6, 0.53, 0.42),
    CLIFF_HIGH: v(0.56, 0.55, 0.5),
    CLIFF_GROWTH: v(0.36, 0.45, 0.2),
    // the floor of caves
    FLOOR_LOW: v(0.27, 0.275, 0.36),
    FLOOR_HIGH: v(0.4, 0.385, 0.47),
    FLOOR_GROWTH: v(0.22, 0.4, 0.4),
    // colour of the snow, dust or ash on all upward faces, and how much of them it covers, from 0 to 1
    FALLEN: v(0, 0, 0),
    COVERED: '0.',

    // shallow and deep water, the sky that it reflects, and the crests of its waves
    WATER_NEAR: v(0.15, 0.42, 0.4),
    WATER_FAR: v(0.025, 0.15, 0.21),
    SKY_LOW: v(0.1, 0.33, 0.35),
    SKY_HIGH: v(0.25, 0.54, 0.55),
    SPARK: v(0.2, 0.3, 0.3),
    // lines along the shore
    FOAM: v(0.72, 0.88, 0.86),
    // strength of reflections in the water, from 0 to 1
    MIRRORS: '1.',

    // the border stones of paving, and whether all steep ground is a wall of blocks: 1 or 0
    CURB: v(0.6, 0.595, 0.55),
    WALLED: '0.',
    // clouds or mist below islands
    CLOUD_DEEP: v(0.36, 0.52, 0.76),
    CLOUD_SHADE: v(0.62, 0.74, 0.9),
    CLOUD_EDGE: v(0.84, 0.9, 0.96),
    CLOUD_TOP: v(1, 0.985, 0.95),
  },
}

/** Dim blue light under rock. Tombs build on this. */
const cave: Look = {
  sun: [-0.5, 0.1, 0.86],
  constants: {
    ...day.constants,
    SUN: v(0.42, 0.5, 0.74),
    SKYLIGHT: v(0.2, 0.24, 0.42),
    BOUNCE: v(0.05, 0.07, 0.1),
    FILL: v(0.06, 0.07, 0.1),
    OWN: '2.2',
    MOSS: v(0.16, 0.27, 0.3),
    CLIFF_LOW: v(0.36, 0.355, 0.45),
    WATER_NEAR: v(0.05, 0.5, 0.5),
    WATER_FAR: v(0.01, 0.12, 0.2),
    SKY_LOW: v(0.03, 0.1, 0.16),
    SKY_HIGH: v(0.05, 0.16, 0.24),
    SPARK: v(0.1, 0.5, 0.5),
    FOAM: v(0.2, 0.7, 0.7),
  },
}

export const looks: Record<Mood, Look> = {
  day,
  cave,
  sky: {
    sun: day.sun,
    constants: {
      ...day.constants,
      SUN: v(1.5, 1.36, 1.1),
      SKYLIGHT: v(0.52, 0.64, 0.86),
      BOUNCE: v(0.26, 0.28, 0.32),
      CLIFF_LOW: v(0.64, 0.67, 0.69),
      CURB: v(0.9, 0.8, 0.52),
    },
  },
  // evening light from high windows; a dark chasm below the floors
  tower: {
    sun: [-0.58, 0.22, 0.78],
    constants: {
      ...day.constants,
      SUN: v(0.98, 0.8, 0.56),
      SKYLIGHT: v(0.34, 0.36, 0.48),
      BOUNCE: v(0.16, 0.11, 0.08),
      FILL: v(0.17, 0.15, 0.15),
      OWN: '2.',
      GRASS: '0.',
      MOSS: v(0.36, 0.34, 0.3),
      MEADOW_LOW: v(0.36, 0.33, 0.31),
      MEADOW_HIGH: v(0.5, 0.46, 0.42),
      MEADOW_DRY: v(0.46, 0.42, 0.38),
      CLIFF_LOW: v(0.42, 0.38, 0.36),
      CURB: v(0.47, 0.4, 0.32),
      WALLED: '1.',
      CLOUD_DEEP: v(0.045, 0.05, 0.085),
      CLOUD_SHADE: v(0.085, 0.085, 0.125),
      CLOUD_EDGE: v(0.15, 0.135, 0.17),
      CLOUD_TOP: v(0.23, 0.19, 0.2),
    },
  },
  // low light through leaves, moss on everything
  forest: {
    sun: [-0.7, 0.16, 0.7],
    constants: {
      ...day.constants,
      SUN: v(1.32, 1.16, 0.72),
      SKYLIGHT: v(0.34, 0.5, 0.52),
      BOUNCE: v(0.12, 0.17, 0.08),
      FILL: v(0.15, 0.18, 0.16),
      MOSS: v(0.26, 0.44, 0.14),
      MEADOW_LOW: v(0.17, 0.32, 0.15),
      MEADOW_HIGH: v(0.36, 0.5, 0.2),
      MEADOW_DRY: v(0.44, 0.42, 0.2),
      DIRT_LOW: v(0.38, 0.3, 0.2),
      DIRT_HIGH: v(0.54, 0.43, 0.28),
      CLIFF_LOW: v(0.44, 0.43, 0.36),
      CLIFF_HIGH: v(0.42, 0.45, 0.38),
      CLIFF_GROWTH: v(0.28, 0.42, 0.16),
      WATER_NEAR: v(0.1, 0.34, 0.26),
      WATER_FAR: v(0.02, 0.1, 0.1),
    },
  },
  snow: {
    sun: [-0.72, 0.1, 0.68],
    constants: {
      ...day.constants,
      SUN: v(1.02, 0.93, 0.8),
      SKYLIGHT: v(0.42, 0.54, 0.8),
      BOUNCE: v(0.22, 0.26, 0.34),
      FILL: v(0.14, 0.15, 0.18),
      MOSS: v(0.8, 0.85, 0.9),
      MEADOW_LOW: v(0.76, 0.82, 0.88),
      MEADOW_HIGH: v(0.92, 0.94, 0.95),
      MEADOW_DRY: v(0.86, 0.89, 0.92),
      GRASS: '0.',
      DIRT_LOW: v(0.56, 0.57, 0.6),
      DIRT_HIGH: v(0.74, 0.76, 0.79),
      PEBBLE: v(0.62, 0.63, 0.66),
      SAND_LOW: v(0.66, 0.72, 0.78),
      SAND_HIGH: v(0.82, 0.87, 0.91),
      CLIFF_LOW: v(0.45, 0.5, 0.58),
      CLIFF_HIGH: v(0.52, 0.56, 0.62),
      CLIFF_GROWTH: v(0.8, 0.85, 0.9),
      FALLEN: v(0.93, 0.95, 0.97),
      COVERED: '.94',
      WATER_NEAR: v(0.42, 0.66, 0.74),
      WATER_FAR: v(0.16, 0.38, 0.5),
      SKY_LOW: v(0.36, 0.56, 0.66),
      SKY_HIGH: v(0.58, 0.74, 0.8),
      SPARK: v(0.24, 0.3, 0.34),
      FOAM: v(0.9, 0.95, 0.97),
    },
  },
  desert: {
    sun: [-0.6, 0.14, 0.78],
    constants: {
      ...day.constants,
      SUN: v(1.5, 1.24, 0.86),
      SKYLIGHT: v(0.44, 0.52, 0.66),
      BOUNCE: v(0.28, 0.22, 0.14),
      MOSS: v(0.74, 0.6, 0.38),
      MEADOW_LOW: v(0.66, 0.52, 0.31),
      MEADOW_HIGH: v(0.8, 0.67, 0.43),
      MEADOW_DRY: v(0.74, 0.56, 0.33),
      GRASS: '0.',
      DIRT_LOW: v(0.6, 0.45, 0.28),
      DIRT_HIGH: v(0.74, 0.58, 0.38),
      SAND_LOW: v(0.74, 0.59, 0.36),
      SAND_HIGH: v(0.87, 0.74, 0.49),
      CLIFF_LOW: v(0.66, 0.44, 0.28),
      CLIFF_HIGH: v(0.72, 0.54, 0.36),
      CLIFF_GROWTH: v(0.74, 0.58, 0.38),
      FALLEN: v(0.82, 0.68, 0.44),
      COVERED: '.42',
    },
  },
  // afternoon light on dry grass and trodden earth
  fortress: {
    sun: [-0.68, 0.12, 0.72],
    constants: {
      ...day.constants,
      SUN: v(1.46, 1.2, 0.84),
      SKYLIGHT: v(0.4, 0.5, 0.66),
      BOUNCE: v(0.2, 0.17, 0.12),
      MOSS: v(0.42, 0.4, 0.22),
      MEADOW_LOW: v(0.4, 0.37, 0.2),
      MEADOW_HIGH: v(0.6, 0.54, 0.31),
      MEADOW_DRY: v(0.64, 0.52, 0.3),
      DIRT_LOW: v(0.45, 0.36, 0.26),
      DIRT_HIGH: v(0.63, 0.52, 0.39),
      PEBBLE: v(0.6, 0.57, 0.51),
      SAND_LOW: v(0.62, 0.52, 0.36),
      SAND_HIGH: v(0.76, 0.66, 0.47),
      CLIFF_LOW: v(0.47, 0.42, 0.37),
      CLIFF_HIGH: v(0.5, 0.47, 0.43),
      CLIFF_GROWTH: v(0.46, 0.43, 0.24),
    },
  },
  // the violet light of a late evening
  palace: {
    sun: [-0.66, 0.16, 0.73],
    constants: {
      ...day.constants,
      SUN: v(0.8, 0.68, 0.72),
      SKYLIGHT: v(0.36, 0.4, 0.7),
      BOUNCE: v(0.14, 0.1, 0.13),
      FILL: v(0.13, 0.12, 0.17),
      OWN: '1.9',
      MOSS: v(0.2, 0.36, 0.27),
      MEADOW_LOW: v(0.16, 0.31, 0.23),
      MEADOW_HIGH: v(0.34, 0.47, 0.31),
      MEADOW_DRY: v(0.42, 0.4, 0.3),
      DIRT_LOW: v(0.38, 0.32, 0.3),
      DIRT_HIGH: v(0.54, 0.47, 0.42),
      CLIFF_LOW: v(0.42, 0.39, 0.43),
      CLIFF_HIGH: v(0.44, 0.43, 0.47),
      CLIFF_GROWTH: v(0.24, 0.38, 0.28),
      WATER_NEAR: v(0.09, 0.33, 0.36),
      WATER_FAR: v(0.02, 0.1, 0.17),
      SKY_LOW: v(0.12, 0.2, 0.34),
      SKY_HIGH: v(0.34, 0.34, 0.52),
    },
  },
  // black rock under ash; the water is lava
  volcano: {
    sun: [-0.6, 0.1, 0.78],
    constants: {
      ...day.constants,
      SUN: v(1.06, 0.8, 0.6),
      SKYLIGHT: v(0.36, 0.3, 0.36),
      BOUNCE: v(0.34, 0.13, 0.05),
      FILL: v(0.15, 0.12, 0.12),
      MOSS: v(0.3, 0.25, 0.24),
      MEADOW_LOW: v(0.25, 0.215, 0.215),
      MEADOW_HIGH: v(0.39, 0.34, 0.325),
      MEADOW_DRY: v(0.43, 0.3, 0.24),
      GRASS: '0.',
      DIRT_LOW: v(0.36, 0.29, 0.26),
      DIRT_HIGH: v(0.5, 0.42, 0.37),
      PEBBLE: v(0.42, 0.38, 0.37),
      SAND_LOW: v(0.2, 0.14, 0.13),
      SAND_HIGH: v(0.34, 0.21, 0.16),
      CLIFF_LOW: v(0.3, 0.24, 0.24),
      CLIFF_HIGH: v(0.36, 0.3, 0.29),
      CLIFF_GROWTH: v(0.36, 0.24, 0.2),
      FALLEN: v(0.44, 0.41, 0.41),
      COVERED: '.4',
      WATER_NEAR: v(1.5, 0.42, 0.05),
      WATER_FAR: v(1.7, 0.3, 0.02),
      SKY_LOW: v(0.5, 0.05, 0.01),
      SKY_HIGH: v(1.5, 0.6, 0.08),
      SPARK: v(1, 0.62, 0.16),
      FOAM: v(1, 0.86, 0.4),
      MIRRORS: '0.',
    },
  },
  // greenish light between graves
  tomb: {
    sun: cave.sun,
    constants: {
      ...cave.constants,
      SUN: v(0.46, 0.56, 0.5),
      SKYLIGHT: v(0.2, 0.3, 0.27),
      BOUNCE: v(0.07, 0.08, 0.06),
      FILL: v(0.08, 0.09, 0.08),
      MOSS: v(0.2, 0.3, 0.2),
      CLIFF_LOW: v(0.38, 0.37, 0.33),
      FLOOR_LOW: v(0.29, 0.285, 0.255),
      FLOOR_HIGH: v(0.43, 0.415, 0.365),
      FLOOR_GROWTH: v(0.25, 0.36, 0.25),
      WATER_NEAR: v(0.1, 0.46, 0.22),
      WATER_FAR: v(0.01, 0.14, 0.07),
    },
  },
}
