// 九霄废阙: islands over the clouds, joined by bridges, with the ruined palaces of the gods.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose); ways and other lists of points go x, y, x, y, ...
import { land, randomPose } from './land'
import { put } from './plan'
import { intersection, outside, oval, rect, type Shape, toPoints, union } from './shapes'
import { CELL } from './Terrain'

const jade = '#4d857c'
const blue = '#5a7c98'
/** The colours of walls and woodwork. */
const white = { color: '#f3eee2', wood: '#6288a4' }

/** The open ground of an island: an oval by its middle, half its width and half its height. */
type Island = readonly [x: number, y: number, halfWidth: number, halfHeight: number]

const southernGate: Island = [40, 78, 12, 6.6]
const cranes: Island = [13, 75, 8.6, 6.6]
const steles: Island = [67, 75, 8.6, 6.6]
const music: Island = [12, 53, 8, 6.8]
const lightning: Island = [68.5, 53, 8.4, 7]
const court: Island = [40, 55, 12, 7.6]
const observatory: Island = [12, 32, 8, 6.6]
const peachGarden: Island = [69, 32, 8.4, 6.6]
const goldenGrove: Island = [14, 12, 9, 6]
const lastDoor: Island = [66, 12, 9, 6]
const throne: Island = [40, 26, 14, 11]
const islands = [
  southernGate,
  cranes,
  steles,
  music,
  lightning,
  court,
  observatory,
  peachGarden,
  goldenGrove,
  lastDoor,
  throne,
]
/** An island with the rim around its open ground. */
const withRim = ([x, y, halfWidth, halfHeight]: Island): Shape =>
  oval(x, y, halfWidth + 2.6, halfHeight + 2.2)
const ground = union(
  ...islands.map(withRim),
  // behind the throne
  rect(31, 9, 18, 12, 4),
)
/** The paved part of an island's open ground; with 1 it is all of it. */
const floor = ([x, y, halfWidth, halfHeight]: Island, part: number): Shape =>
  oval(x, y, halfWidth * part, halfHeight * part)

const paving = [
  { style: 'slabs' as const, shape: rect(36.6, 62, 6.8, 22) },
  { style: 'cobbles' as const, shape: floor(steles, 0.7) },
  { style: 'marble' as const, shape: floor(music, 0.8) },
  { style: 'slabs' as const, shape: floor(lightning, 0.86) },
  { style: 'plaza' as const, shape: floor(court, 0.94) },
  { style: 'marble' as const, shape: floor(observatory, 0.84) },
  { style: 'bricks' as const, shape: floor(lastDoor, 0.8) },
  { style: 'marble' as const, shape: union(floor(throne, 0.98), rect(34, 14, 12, 8)) },
].map(({ style, shape }) => ({ style, shape: intersection(shape, ground) }))
const paved = union(...paving.map(({ shape }) => shape))

/** Bridges from west to east: the row, and the columns of both ends. */
const lying = [
  [76, 21.6, 28.4],
  [76, 51.6, 59],
  [54, 19.6, 28.4],
  [54, 51.6, 60.4],
  [30, 19.4, 26],
  [30, 54, 61],
] as const
/** Bridges from north to south: the column, and the rows of both ends. */
const upright = [
  [40, 61.6, 71],
  [40, 35.8, 48],
  [12.5, 59, 69.4],
  [68, 59.4, 69.4],
  [12.5, 37.6, 47],
  [68.6, 37.6, 47],
  [13, 17.2, 26.4],
  [68, 17.2, 26.4],
] as const
/** Width of a bridge, in cells. */
const WIDE = 6.4
const bridge = { width: WIDE * CELL, rise: 20 }

export const m1261 = land({
  id: 'm1261',
  name: '九霄废阙',
  cols: 81,
  rows: 90,
  mood: 'sky',
  wayWidth: 6,
  borderHeight: 0,
  clearings: islands,
  ways: [
    [40, 78, 40, 55, 40, 26],
    [13, 76, 40, 76, 67, 76],
    [12.5, 75, 12.5, 12],
    [68, 75, 68, 12],
    [12, 54, 40, 54, 68, 54],
    [12, 30, 40, 30, 69, 30],
  ],
  camp: { name: '南天废门', shape: rect(25, 69, 30, 21) },
  // the void between the islands
  waters: [{ shape: outside(ground), depth: 430, bank: 1.5 }],
  paving,
  // the bridges, on which nothing may stand
  bare: union(
    ...lying.map(([y, from, to]) => rect(from, y - WIDE / 2, to - from, WIDE)),
    ...upright.map(([x, from, to]) => rect(x - WIDE / 2, from, WIDE, to - from)),
  ),
  autumn: withRim(goldenGrove),
  things: [
    // the southern gate, with the camp of its keeper
    put('heavenGate', 40, 73, { width: 460, tiles: jade }),
    put('hearth', 33.4, 79.6, {}),
    put('pavilion', 30.6, 76.6, { width: 140, table: true, tiles: blue, wood: white.wood }),
    put('goods', 48.6, 75.4, {}),
    ...toPoints([35.4, 76.4, 44.8, 76.4, 35.4, 82, 44.8, 82]).map(([x, y]) =>
      put('lamp', x, y, { stone: true }),
    ),
    // the island of the cranes
    ...toPoints([9, 72, 11.2, 79, 18.4, 72.2, 16.6, 79.6]).map(([x, y], i) =>
      put('crane', x, y, { low: i % 2 === 1 }, { turn: i * 70 - 20, size: 1.15 }),
    ),
    put('rock', 14, 71.4, { tall: 1.7, color: '#b9c2c4' }, { size: 1.2 }),
    // steles with the deeds of the gods
    ...toPoints([61.6, 72.6, 65, 71.4, 69.4, 71.4, 72.8, 73, 62, 78.4, 71.8, 78.8]).map(([x, y], i) =>
      put('stele', x, y, { broken: i % 2 === 1 }, { size: 1.4 }),
    ),
    // the music island
    ...toPoints([8.4, 50.4, 15.6, 50.4, 8.4, 56.6, 15.8, 56.8]).map(([x, y], i) =>
      put('zither', x, y, {}, { turn: [14, -12, -10, 16][i] ?? 0, size: 1.1 }),
    ),
    put('bell', 6.6, 48.2, { color: '#7fa79a' }, { size: 0.95 }),
    // pillars with locked-in lightning
    ...toPoints([62.8, 50, 67.6, 47.8, 73.6, 49.6, 63.4, 57.6, 73.4, 57.4]).map(([x, y], i) =>
      put('thunderPillar', x, y, { height: i % 2 ? 230 : 190 }, { size: 1.05 }),
    ),
    put('seal', 68.5, 53, { radius: 170, color: '#62d6f4', points: 6 }),
    // the court
    ...toPoints([30.6, 51.4, 35, 49.4, 45, 49.4, 49.4, 51.4, 31, 59.4, 49, 59.4]).map(([x, y], i) =>
      put('jadeColumn', x, y, { broken: i % 3 !== 1 }, { variant: i % 3 }),
    ),
    put('censer', 36, 58.6, {}, { size: 0.95 }),
    // the observatory
    put('armillary', 12, 29.4, {}, { size: 1.2 }),
    ...toPoints([6.6, 29, 17.6, 34.6, 7, 35.4]).map(([x, y], i) =>
      put('jadeColumn', x, y, { broken: true }, { variant: i, size: 0.8 }),
    ),
    // a garden of immortal peaches
    put('pagoda', 75, 29, { width: 120, floors: 3, tiles: blue, ...white }),
    ...toPoints([63, 27.6, 76, 34, 63.6, 36.4, 73.4, 36.8]).map(([x, y], i) =>
      put('broadTree', x, y, { color: 'plum' }, { variant: i % 3, size: 0.72 }),
    ),
    // a grove in gold
    ...toPoints([7.4, 9.4, 20.6, 9.6, 8, 15.6, 20.4, 15.4]).map(([x, y], i) =>
      put('broadTree', x, y, { color: 'gold' }, { variant: i % 3, size: 0.78 }),
    ),
    put('pavilion', 14, 8.8, { width: 130, tiles: '#a9853f', wood: white.wood }),
    // the last door
    put('stairway', 66, 7.8, { width: 210, color: '#a9e4ff' }),
    ...toPoints([60, 9, 72, 9, 59.4, 14.6, 72.8, 14.6]).map(([x, y], i) =>
      put('crystal', x, y, { color: i % 2 ? '#9fb8ff' : '#7fe0ee' }, { variant: i % 3 }),
    ),
    // the throne
    put('house', 40, 13.4, {
      width: 540,
      depth: 220,
      wall: 180,
      floors: 2,
      grand: true,
      plinth: 26,
      tiles: jade,
      ...white,
    }),
    put('seal', 40, 27, { radius: 290, color: '#62d6f4' }),
    put('carpet', 40, 18.9, { length: 200, width: 130 }),
    ...toPoints([28.6, 21, 51.4, 21, 28, 33, 52, 33, 33.6, 36, 46.4, 36]).map(([x, y], i) =>
      put('jadeColumn', x, y, { broken: i === 1 || i > 3 }, { variant: i % 3, size: 1.1 }),
    ),
    ...[35.2, 44.8].map(x => put('lion', x, 19.2, {}, { size: 1.2 })),
    // the bridges
    ...lying.map(([y, from, to]) =>
      put('bridge', (from + to) / 2, y, { ...bridge, length: Math.round((to - from) * CELL) }),
    ),
    ...upright.map(([x, from, to]) =>
      put('bridge', x, (from + to) / 2, { ...bridge, length: Math.round((to - from) * CELL) }, { turn: 90 }),
    ),
    // small rocks that float between the islands
    ...toPoints([
      26, 65, 54.6, 66, 27, 43, 55, 42, 27, 13, 55, 10, 3.4, 43, 78, 64, 26.4, 86, 56.6, 85.6, 2.6, 22,
    ]).map(([x, y], i) => put('islet', x, y, {}, { variant: i % 3, size: 0.65 + (i % 4) * 0.2 })),
  ],
  wilds: {
    gap: 2.5,
    tall(x, y, random) {
      const roll = random()
      if (roll < 0.46) return put('pine', x, y, {}, randomPose(random, 0.62, 0.25))
      if (roll < 0.7) return put('broadTree', x, y, { color: 'white' }, randomPose(random, 0.6, 0.16))
      return put('rock', x, y, { color: '#b9c2c4', tall: 1.5 }, randomPose(random, 0.6, 0.4))
    },
    low: (x, y, random) =>
      random() < 0.4
        ? put('rock', x, y, { color: '#c2cacc' }, randomPose(random, 0.4, 0.4))
        : put('bush', x, y, { color: 'jade', flowers: '#ffffff' }, randomPose(random, 0.7, 0.3)),
  },
  litter: {
    gap: 4.4,
    make(x, y, random) {
      const roll = random()
      // near paving only stones lie, no bushes
      const isNearPaving = paved(x, y) < 0.8
      if (roll < 0.6 || isNearPaving)
        return put('rock', x, y, { color: '#c9d0d4' }, randomPose(random, 0.26, 0.26))
      return put(
        'bush',
        x,
        y,
        { color: 'fresh', flowers: roll < 0.8 ? '#f7a3bd' : '#ffffff' },
        randomPose(random, 0.45, 0.2),
      )
    },
  },
})
