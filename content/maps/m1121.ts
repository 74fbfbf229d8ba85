// 离宫: courts and roofless halls of a haunted palace.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose); ways and other lists of points go x, y, x, y, ...
import { land, randomPose } from './land'
import { put } from './plan'
import { oval, rect, toPoints, union } from './shapes'
import { CELL } from './Terrain'

const yellow = '#b98a35'

/** A red wall from west to east in row `y`. */
const wall = (y: number, from: number, to: number) =>
  put('palaceWall', (from + to) / 2, y, { length: (to - from) * CELL })
/** A lower wall from north to south in column `x`. */
const lowWall = (x: number, from: number, to: number) =>
  put('palaceWall', x, (from + to) / 2, { length: (to - from) * CELL, height: 84 }, { turn: 90 })

const basin = rect(7, 40.6, 17, 3.6, 0.6)
/** The moon garden. */
const moon = oval(13, 14, 6.6, 4.8)
/** The pond in the moon garden. */
const pond = oval(7.4, 8.2, 2.6, 1.5)
/** The floor before the throne. */
const throne = rect(26, 7.4, 28, 12.4, 0.4)
/** The floors of the two halls beside the great court. */
const west = rect(6, 24, 19, 10, 0.4)
const east = rect(55, 24, 19, 10, 0.4)
/** The great court. */
const court = rect(29.4, 23, 21.2, 13, 1)
/** The court at the gate of the palace. */
const front = rect(30, 39, 20, 14, 1)
/** The lantern court. */
const lanterns = rect(56, 40.4, 18, 11.6, 3)

export const m1121 = land({
  id: 'm1121',
  name: '离宫',
  cols: 80,
  rows: 60,
  mood: 'palace',
  wayWidth: 6,
  borderHeight: 120,
  clearings: [],
  halls: rect(4, 4.5, 72, 51.5, 3),
  ways: [
    [40, 70, 40, 56, 40, 46, 40, 37, 40, 29, 40, 21, 40, 14],
    [15, 47.4, 27, 46, 40, 46, 53, 46, 65, 46],
    [15, 29, 27, 29, 40, 29, 53, 29, 65, 29],
    [15, 29, 15, 21, 13, 14],
    [65, 29, 65, 21, 66, 14, 76, 14, 88, 14],
  ],
  camp: { name: '宫门', shape: rect(28, 38, 24, 18) },
  // the arch that leads to the courts, which the sieges on this map's picture close
  gates: rect(33, 35.5, 14, 2.5),
  waters: [
    { shape: basin, depth: 46, walled: true },
    { shape: pond, depth: 40 },
  ],
  paving: [
    { style: 'slabs', shape: union(front, rect(37, 36, 6, 24)) },
    // around the lotus basin
    { style: 'slabs', shape: rect(5.6, 39.2, 19.8, 6.4, 0.6) },
    { style: 'bricks', shape: lanterns },
    { style: 'plaza', shape: court },
    { style: 'planked', shape: union(west, east) },
    { style: 'cobbles', shape: moon },
    // the hall that burned
    { style: 'slabs', shape: rect(58, 8, 16, 11, 0.4) },
    { style: 'marble', shape: throne },
  ],
  swept: union(front, court, throne, west, east),
  things: [
    // ---- the walls ----
    wall(5, 4, 76),
    wall(21.4, 0, 11.6),
    wall(21.4, 18.4, 34.6),
    wall(21.4, 45.4, 61.6),
    wall(21.4, 68.4, 80),
    wall(37.4, 0, 34.6),
    wall(37.4, 45.4, 80),
    put('archway', 40, 21.4, { width: 540, tiles: yellow }),
    put('archway', 40, 37.4, { width: 540, tiles: yellow }),
    lowWall(23.4, 5.4, 21),
    lowWall(56.6, 5.4, 21),
    ...[27.4, 52.6].flatMap(x => [
      lowWall(x, 22, 25.6),
      lowWall(x, 32.6, 37),
      lowWall(x, 38, 42.6),
      lowWall(x, 49.6, 57),
    ]),

    // ---- the gate, a safe place with people ----
    ...toPoints([36, 41, 44, 41]).map(([x, y]) => put('lion', x, y, {}, { size: 1.3 })),
    ...toPoints([31.4, 40.4, 48.6, 40.4, 31.4, 51, 48.6, 51]).map(([x, y]) => put('lamp', x, y, {})),
    put('goods', 48, 44, {}),
    put('tea', 31.8, 45, { color: '#8d3b53' }),
    put('cart', 47.4, 49, {}, { turn: -14 }),
    ...toPoints([33.4, 39.6, 46.6, 39.6]).map(([x, y]) => put('planter', x, y, { flowers: '#e8c4f0' })),

    // ---- the lotus basin ----
    ...toPoints([9, 41.8, 12, 43, 15, 41.6, 18.4, 42.8, 21.8, 41.8]).map(([x, y], i) =>
      put('lotus', x, y, {}, { variant: i % 3, size: 1.25 }),
    ),
    put('fence', 15.5, 44.9, { length: 880, stone: true }),
    ...toPoints([5.4, 47, 5.6, 52, 24.4, 51.6]).map(([x, y], i) =>
      put('willow', x, y, { color: 'jade' }, { variant: i }),
    ),
    put('lamp', 9, 47, { stone: true, color: '#8fe0d0' }),
    put('lamp', 22, 47, { stone: true, color: '#8fe0d0' }),

    // ---- the lantern court ----
    ...toPoints([
      57.4, 41, 61.4, 40.6, 65.4, 40.4, 69.4, 40.6, 73.4, 41, 57.4, 51.4, 73, 51.4, 61.4, 52, 69.4, 52,
    ]).map(([x, y]) => put('lamp', x, y, {}, { size: 1.15 })),
    put('stall', 73.6, 46, { color: '#7c2f4a', wares: 'cloth' }),

    // ---- the great court ----
    put('carpet', 40, 29.4, { length: 640, width: 190 }),
    ...toPoints([32, 25, 48, 25, 32, 34, 48, 34]).map(([x, y]) => put('lion', x, y, {}, { size: 1.4 })),
    ...toPoints([30.4, 29.4, 49.6, 29.4]).map(([x, y]) => put('brazier', x, y, {}, { size: 1.3 })),

    // ---- the hall of the painted lady, who paints her faces here ----
    put('colonnade', 15.5, 24.2, { length: 900 }),
    ...toPoints([6.6, 34, 11.4, 34, 19.6, 34, 24.4, 34]).map(([x, y]) => put('column', x, y, {})),
    ...toPoints([9.4, 25.6, 21.6, 25.6]).map(([x, y], i) =>
      put('screen', x, y, { color: i ? '#b7c9b4' : '#d9c79a', broken: i > 0 }, { variant: i }),
    ),
    ...toPoints([13.6, 25.4, 17.4, 25.4, 7, 30]).map(([x, y]) => put('mirror', x, y, {}, { size: 1.1 })),
    put('carpet', 15.5, 29.6, { length: 240, width: 520 }),
    put('planter', 23.8, 30.6, { round: true, flowers: '#f0a0b8' }),

    // ---- a feast without guests ----
    put('colonnade', 64.5, 24.2, { length: 900 }),
    ...toPoints([55.6, 34, 60.4, 34, 68.6, 34, 73.4, 34]).map(([x, y], i) =>
      put('column', x, y, { broken: i === 2 }, { variant: i }),
    ),
    ...toPoints([58, 26.4, 63, 25.8, 72, 27, 72.4, 31.4]).map(([x, y], i) =>
      put('feast', x, y, { fallen: i % 2 === 1 }, { variant: i }),
    ),
    put('screen', 67.4, 25.4, { color: '#c9a7a0' }),
    put('rack', 56.6, 31.8, { shield: '#4a3a5a' }),

    // ---- the moon garden ----
    put('pavilion', 19.6, 8.8, { width: 130, tiles: yellow }),
    ...toPoints([5.4, 12, 5.6, 18, 10.4, 6.8]).map(([x, y], i) =>
      put('broadTree', x, y, { color: 'plum' }, { variant: i }),
    ),
    put('lotus', 7.2, 8.2, {}, { size: 1.1 }),
    ...toPoints([7.4, 15, 18.8, 15]).map(([x, y]) => put('lamp', x, y, { stone: true, color: '#c0a0ff' })),
    put('stele', 14, 7.6, {}, { size: 1.2 }),

    // ---- the throne ----
    put('throne', 40, 7, {}),
    put('carpet', 40, 14.6, { length: 520, width: 190 }),
    ...toPoints([27.4, 8.6, 32.4, 8.2, 47.6, 8.2, 52.6, 8.6, 25.4, 12.4, 54.6, 12.4, 25.4, 16, 54.6, 16]).map(
      ([x, y]) => put('column', x, y, { height: 220 }, { size: 1.15 }),
    ),
    ...toPoints([35, 8.4, 45, 8.4, 26.4, 18.4, 53.6, 18.4]).map(([x, y]) =>
      put('brazier', x, y, {}, { size: 1.35 }),
    ),

    // ---- the hall that burned ----
    ...toPoints([59, 9, 63.6, 8.4, 68.4, 8.6, 73, 9, 59, 18.4, 73, 18.4]).map(([x, y], i) =>
      put('column', x, y, { broken: i % 3 !== 1 }, { variant: i }),
    ),
    ...toPoints([61.4, 10.6, 71, 10.2, 59.6, 14.6, 62.6, 19, 70.4, 18.8]).map(([x, y], i) =>
      put('rubble', x, y, { color: '#8a6a5a' }, { variant: i, size: 0.8 }),
    ),
    put('screen', 66, 7.6, { color: '#a89a84', broken: true }, { variant: 2 }),
    put('logs', 65.4, 10.2, {}, { turn: 24 }),
    ...toPoints([75, 10.6, 75, 17.4]).map(([x, y]) => put('lamp', x, y, { stone: true, color: '#c0a0ff' })),

    // low bushes instead of trees, which would hide the gates to other maps behind them
    ...toPoints([
      77.6, 18.6, 80, 18.2, 78.8, 20.4, 82, 19.6, 35.4, 57, 44.8, 57, 45, 59.6, 35, 59.6, 46, 62, 34, 62,
    ]).map(([x, y], i) =>
      put('bush', x, y, { color: 'jade', flowers: '#d8b8f0' }, { variant: i % 4, size: 0.9 }),
    ),
  ],
  wilds: {
    gap: 3.3,
    tall: (x, y, random) =>
      random() < 0.7
        ? put('pine', x, y, {}, randomPose(random, 0.9, 0.4))
        : put('rock', x, y, { color: '#7d7884', tall: 1.5 }, randomPose(random, 1.1, 0.6)),
    low: (x, y, random) => put('bush', x, y, { color: 'jade' }, randomPose(random, 0.8, 0.3)),
  },
  litter: {
    gap: 4.6,
    make: (x, y, random) =>
      random() < 0.4
        ? put('rock', x, y, { color: '#8b8690' }, randomPose(random, 0.3))
        : put('bush', x, y, { color: 'jade', flowers: '#d8b8f0' }, randomPose(random, 0.45, 0.2)),
  },
})
