// 沧浪屿: an island of beaches, bamboo and wrecks, with the sea all around.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose), clearings [x, y, half width, half height]; ways and other lists of points go x, y, x, y, ...
import { land, randomPose } from './land'
import { put } from './plan'
import { difference, outside, oval, patch, rect, toPoints, union, way } from './shapes'

/**
 * The coast as a ring of 16 points, clockwise from the west, without repeating the first at the
 * end. It is used inside out: `outside(shore)` is the sea. The points stay between 6 and 90, which
 * leaves room for water on all four sides of the 96 by 96 cells.
 */
const shore = patch([
  8, 22, 16, 9, 34, 6, 50, 11, 66, 6, 84, 12, 90, 28, 84, 44, 90, 60, 86, 80, 68, 89, 48, 84, 30, 90, 12, 82,
  6, 62, 13, 42,
])
/**
 * Spans x 37 to 55 and y 41.6 to 52.4. The lotus and one boat are placed by hand inside it.
 */
const lagoon = oval(46, 47, 9, 5.4)
/**
 * Starts at (54, 48), inside the lagoon, and ends at x 100, beyond the shore, so it links the
 * lagoon to the sea. The eastern way crosses it near (77, 49), where the turned bridge has to
 * stay.
 */
const channel = way([54, 48, 66, 50, 78, 49, 100, 52], 3)
/**
 * Four separate ovals that are cut out of the sand. What remains is the beach along the coast and
 * a belt across the middle, from y 35 to 59 in the west, which holds the lagoon.
 */
const inland = union(oval(30, 26, 17, 9), oval(66, 26, 13, 8), oval(28, 68, 14, 9), oval(62, 70, 14, 8))

/**
 * No way leaves the map here. In the driftwood list odd places become logs and even ones crates:
 * `i * 23 - 70` turns the logs by -47, -1, 45 and 91, and `i % 3` gives the crates variants 0, 2,
 * 1, 0 and 2.
 */
export const m1081 = land({
  id: 'm1081',
  name: '沧浪屿',
  cols: 96,
  rows: 96,
  mood: 'day',
  wayWidth: 5.6,
  borderHeight: 0,
  clearings: [
    [18, 18, 8, 6],
    [44, 16, 9, 6],
    [76, 20, 10, 7],
    [24, 38, 9, 7],
    [46, 47, 14, 9],
    [76, 38, 9, 6],
    [15, 60, 8, 8],
    [36, 62, 8, 5.5],
    [78, 62, 9, 7],
    [20, 79, 9, 6],
    [50, 76, 10, 6.5],
    [74, 80, 10, 6.5],
  ],
  ways: [
    [18, 18, 31, 17, 44, 16, 60, 17, 76, 20, 78, 30, 76, 38, 77, 50, 78, 62, 76, 72, 74, 80],
    [18, 18, 21, 28, 24, 38, 34, 44, 40, 46],
    [24, 38, 18, 49, 15, 60, 17, 70, 20, 79, 34, 78, 50, 76, 62, 79, 74, 80],
    [15, 60, 26, 61, 36, 62, 42, 55],
  ],
  camp: { name: '渔家小渡', shape: oval(17, 17, 10, 8) },
  waters: [
    { shape: outside(shore), depth: 90, bank: 3 },
    { shape: lagoon, depth: 50 },
    { shape: channel, depth: 44 },
  ],
  sand: difference(rect(-20, -20, 140, 140), inland),
  heights: [
    { shape: oval(60, 30, 6, 3.6), height: 110 },
    { shape: oval(28, 52, 4.6, 2.6), height: 80 },
    { shape: oval(64, 62, 5.4, 3), height: 100 },
  ],
  things: [
    put('house', 22.6, 13, { width: 230, depth: 170, tiles: '#8f8a5c', color: '#d8c39a', hip: 0 }),
    put('goods', 16, 12.8, {}),
    put('hearth', 19.4, 20.4, {}),
    put('fence', 13.6, 21.6, { length: 260 }),
    put('boat', 5.8, 18.6, {}, { turn: 30 }),
    put('boat', 10.4, 9.4, {}, { turn: -24 }),
    put('boat', 88.6, 72, {}, { turn: 70 }),
    put('boat', 47, 45.4, {}, { turn: 8 }),
    put('lamp', 13, 15.4, {}),
    put('lamp', 26, 19, {}),
    put('bridge', 76.6, 49.4, { length: 170, width: 210, wood: true, rise: 10 }, { turn: 90 }),
    put('pavilion', 50, 71.4, { width: 150, tiles: '#4f8a8c' }),
    put('archway', 74, 75, { width: 250, tiles: '#4f8a8c' }),
    ...toPoints([69, 76.4, 79, 76.4, 68.6, 83.4, 79.6, 83.4]).map(([x, y], i) =>
      put('crystal', x, y, { color: '#6fe0ee' }, { variant: i % 3, size: 0.95 }),
    ),
    // driftwood and washed-up crates
    ...toPoints([40, 12.6, 82, 17, 20, 35, 72, 36, 11, 62, 33, 59.4, 83, 59, 17, 76, 56, 79]).map(
      ([x, y], i) =>
        i % 2
          ? put('logs', x, y, {}, { turn: i * 23 - 70 })
          : put('goods', x, y, {}, { variant: i % 3, size: 0.85 }),
    ),
    ...toPoints([42, 45, 50, 49, 44, 49.6]).map(([x, y], i) =>
      put('lotus', x, y, {}, { variant: i, size: 1.1 }),
    ),
    ...toPoints([37.4, 49, 55, 44.6, 64, 52.4]).map(([x, y], i) => put('reeds', x, y, {}, { variant: i })),
  ],
  wilds: {
    gap: 3.3,
    // Both tests use one roll, so 0.8 is a cumulative limit: 50% bamboo, 30% willows and 20%
    // pines. Only bamboo passes its own numbers for the pose; the others take the defaults.
    tall(x, y, random) {
      const roll = random()
      if (roll < 0.5) return put('bamboo', x, y, {}, randomPose(random, 0.9, 0.3))
      return roll < 0.8
        ? put('willow', x, y, { color: 'jade' }, randomPose(random))
        : put('pine', x, y, {}, randomPose(random))
    },
    // About 35% rocks and 65% flowering bushes, drawn before the pose.
    low: (x, y, random) =>
      random() < 0.35
        ? put('rock', x, y, { color: '#a39b88' }, randomPose(random, 0.8))
        : put('bush', x, y, { color: 'fresh', flowers: '#ff9d7a' }, randomPose(random, 0.8)),
  },
  litter: {
    gap: 4.4,
    // Rocks lead here with about 60%, and the bushes, unlike those in `low`, ask for no flowers.
    make: (x, y, random) =>
      random() < 0.6
        ? put('rock', x, y, { color: '#b3aa94' }, randomPose(random, 0.35))
        : put('bush', x, y, { color: 'fresh' }, randomPose(random, 0.45)),
  },
})
