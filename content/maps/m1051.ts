// 古帝陵: halls and passages under a hill, where an emperor lies among his guards.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose); ways and other lists of points go x, y, x, y, ...
import { land, randomPose } from './land'
import { put } from './plan'
import { oval, rect, toPoints, union } from './shapes'

/** The colour of lamps and crystals. */
const green = '#62e8a8'
/** The halls: left, top, width and height. */
const halls = [
  [10, 60, 15, 10],
  [32, 58, 17, 13],
  [56, 60, 14, 10],
  [9, 37, 15, 12],
  [33, 35, 16, 13],
  [57, 36, 14, 12],
  [12, 15, 15, 11],
  [33, 8, 17, 15],
] as const
const floors = halls.map(([x, y, width, height]) => rect(x + 1.5, y + 1, width - 3, height - 2, 1))
const pool = oval(64, 65, 3.6, 2)

export const m1051 = land({
  id: 'm1051',
  name: '古帝陵',
  cols: 80,
  rows: 80,
  mood: 'tomb',
  wayWidth: 4.6,
  borderHeight: 125,
  clearings: [],
  // halls reach a little further south than their floors, since the rock in front hides that part
  halls: union(...halls.map(([x, y, width, height]) => rect(x, y - 1, width, height + 3.4, 1.5))),
  ways: [
    [17, 65, 30, 65, 41, 65, 52, 65, 63, 65],
    [17, 65, 17, 43, 17, 20],
    [41, 65, 41, 41],
    [63, 65, 64, 42, 52, 42, 41, 41, 28, 42, 17, 43],
    [17, 20, 28, 18, 41, 16],
    [41, 65, 41, 74, 41, 88],
    [64, 42, 66, 30, 68, 20, 72, 10, 72, -6],
  ],
  camp: { name: '盗洞口', shape: oval(41, 66, 9, 7) },
  waters: [{ shape: pool, depth: 44 }],
  paving: [
    { style: 'slabs', shape: union(...floors.slice(0, -1)) },
    // the last hall is the emperor's
    { style: 'plaza', shape: rect(34.5, 9, 14, 13, 1) },
  ],
  things: [
    put('hearth', 37, 68, {}),
    put('goods', 45.6, 61.4, {}),
    put('cart', 36.4, 62, {}, { turn: 12 }),
    // the emperor's tomb and its stone lions
    put('censer', 41.5, 18.6, {}),
    put('stele', 41.5, 9.6, {}, { size: 1.5 }),
    ...toPoints([36, 11, 47, 11, 36, 18, 47, 18]).map(([x, y]) => put('lion', x, y, {}, { size: 1.25 })),
    ...toPoints([34.6, 9.4, 48.4, 9.4, 34.6, 20.4, 48.4, 20.4, 37.4, 37.6, 45, 37.6, 12, 39.4, 22, 39.4]).map(
      ([x, y]) => put('lamp', x, y, { stone: true, color: green }),
    ),
    ...toPoints([
      12.4, 62, 22, 62, 58.6, 62, 68, 62, 60, 38.6, 68.4, 38.6, 14, 17, 25, 17, 38, 60, 45, 71,
    ]).map(([x, y]) => put('lamp', x, y, { stone: true, color: green })),
    // rows of graves
    ...toPoints([13.4, 66.6, 17, 67, 20.6, 66.6, 36.6, 44, 41, 44.8, 45.4, 44, 59, 45.4, 70, 44.8]).map(
      ([x, y], i) => put('stele', x, y, { broken: i % 3 === 1 }, { size: 1.1 }),
    ),
    ...toPoints([12, 46.4, 22.4, 46.4, 14.4, 23.4, 24.4, 22]).map(([x, y], i) =>
      put('crystal', x, y, { color: green }, { variant: i % 3, size: 0.9 }),
    ),
  ],
  wilds: {
    gap: 3,
    tall: (x, y, random) => put('stalagmite', x, y, { color: '#5f5c52' }, randomPose(random, 0.8, 0.5)),
    low: (x, y, random) => put('rock', x, y, { color: '#6d695d' }, randomPose(random, 0.5, 0.4)),
  },
  litter: {
    gap: 4.6,
    make: (x, y, random) => put('rock', x, y, { color: '#7a7566' }, randomPose(random, 0.3, 0.3)),
  },
})
