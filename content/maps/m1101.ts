// 赤炎谷: black rock and ash between streams of lava.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose), clearings [x, y, half width, half height]; ways and other lists of points go x, y, x, y, ...
import { land, randomPose } from './land'
import { put } from './plan'
import { oval, toPoints, way } from './shapes'

/**
 * Enters at x -8 in the west and leaves at y 104 in the south, so it cuts the map in two. Ways get
 * across at the three hand-placed bridges, near (33, 38), (12, 35) and (65, 77); a new course
 * means moving these and the points of the ways under them.
 */
const stream = way([-8, 36, 10, 34, 24, 40, 40, 36, 54, 42, 66, 50, 70, 64, 64, 78, 68, 104], 4.2)
/**
 * Lies on the stream, whose point (54, 42) is inside this oval, so the two merge into one wider
 * pool.
 */
const lake = oval(58, 40, 8, 4.6)
/**
 * Stands apart from the stream. Its northern rim is at y 83, three cells beyond the end of the
 * ways at (82, 80), so there is ground to stand on before it.
 */
const crater = oval(84, 86, 5.4, 3)

/**
 * Ways leave at y -6 in the north and y 104 in the south. In the longer crystal list `i % 3` sets
 * both variant and size, so variants 0, 1 and 2 come in sizes 0.75, 0.95 and 1.15.
 */
export const m1101 = land({
  id: 'm1101',
  name: '赤炎谷',
  cols: 96,
  rows: 96,
  mood: 'volcano',
  wayWidth: 6,
  clearings: [
    [14, 14, 10, 7],
    [36, 17, 10, 7],
    [62, 15, 10, 7],
    [84, 26, 9, 8],
    [84, 52, 9, 8],
    [42, 53, 11, 7],
    [16, 56, 10, 8],
    [20, 80, 10, 8],
    [46, 78, 11, 8],
    [82, 80, 11, 9],
  ],
  ways: [
    [14, -6, 14, 6, 14, 14, 25, 16, 36, 17, 50, 16, 62, 15, 76, 19, 84, 26, 86, 40, 84, 52, 83, 66, 82, 80],
    [36, 17, 34, 28, 33, 38, 36, 46, 42, 53],
    [42, 53, 28, 56, 16, 56, 17, 68, 20, 80, 32, 80, 46, 78, 58, 76, 72, 78, 82, 80],
    [14, 14, 13, 26, 12, 36, 14, 46, 16, 56],
    [20, 80, 20, 90, 20, 104],
  ],
  camp: { name: '铸剑营', shape: oval(14, 12, 12, 9) },
  waters: [
    { shape: stream, depth: 40 },
    { shape: lake, depth: 60 },
    { shape: crater, depth: 60 },
  ],
  heights: [
    { shape: oval(50, 28, 7, 3.4), height: 120 },
    { shape: oval(28, 68, 5, 3), height: 90 },
    { shape: oval(94, 66, 6, 5), height: 140 },
  ],
  things: [
    put('archway', 14, 5.4, { width: 280, tiles: '#4c3a3a' }),
    put('house', 7.4, 11.6, { width: 230, depth: 170, tiles: '#4f4040', color: '#9c8878', hip: 0 }),
    put('tent', 20.6, 10.4, { color: '#8a3f2c' }, { turn: 96 }),
    put('hearth', 14.4, 16.6, {}),
    put('goods', 19, 15.6, {}),
    put('stall', 9.4, 19, { color: '#7d2f22', wares: 'jars' }),
    put('banner', 23.4, 13.4, { color: '#a8352a' }),
    // bridges over the lava
    put('bridge', 33.2, 38, { length: 200, width: 260, rise: 10 }, { turn: 90 }),
    put('bridge', 12, 35, { length: 200, width: 260, rise: 10 }, { turn: 90 }),
    put('bridge', 64.6, 76.8, { length: 270, width: 190, rise: 10 }),
    ...toPoints([
      30, 13.4, 42, 13.6, 56, 11.6, 68, 11.8, 88.6, 22, 79.6, 49, 37, 50, 12, 52, 41, 74, 52, 75,
    ]).map(([x, y], i) =>
      put('crystal', x, y, { color: '#ff7a2e' }, { variant: i % 3, size: 0.75 + (i % 3) * 0.2 }),
    ),
    ...toPoints([76, 75, 88.4, 75.4, 74.6, 84.6]).map(([x, y], i) =>
      put('crystal', x, y, { color: '#ff4d24' }, { variant: i % 3, size: 1.35 }),
    ),
    ...toPoints([79, 73.4, 85, 73.4]).map(([x, y]) => put('lion', x, y, {}, { size: 1.2 })),
    ...toPoints([17.6, 76, 25, 77, 86, 48]).map(([x, y], i) =>
      put('stele', x, y, { broken: i % 2 === 0 }, { size: 1.15 }),
    ),
  ],
  wilds: {
    gap: 3.2,
    // About 55% stalagmites, the rest rocks with the `tall` option, which `low` leaves out.
    tall: (x, y, random) =>
      random() < 0.55
        ? put('stalagmite', x, y, { color: '#564a4b' }, randomPose(random, 1.2, 0.9))
        : put('rock', x, y, { color: '#5c4f50', tall: 1.8 }, randomPose(random, 1.2, 0.8)),
    // One kind, so nothing is drawn before the pose.
    low: (x, y, random) => put('rock', x, y, { color: '#63565a' }, randomPose(random, 0.8, 0.4)),
  },
  litter: {
    gap: 4.6,
    // About four in five are rocks. The stalagmites get much smaller numbers for their pose than
    // in `tall`, 0.45 and 0.2 against 1.2 and 0.9.
    make: (x, y, random) =>
      random() < 0.8
        ? put('rock', x, y, { color: '#6b5d5e' }, randomPose(random, 0.35))
        : put('stalagmite', x, y, { color: '#5c4f50' }, randomPose(random, 0.45, 0.2)),
  },
})
