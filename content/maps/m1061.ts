// 流沙城: a city that the sand has buried, with some walls still standing and a spring in its middle.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose), clearings [x, y, half width, half height]; ways and other lists of points go x, y, x, y, ...
import { land, randomPose } from './land'
import { put } from './plan'
import { everywhere, oval, rect, toPoints } from './shapes'

/**
 * Spans x 40 to 52 and y 46.4 to 53.6. Its clearing has the same centre and leaves 8 cells of open
 * ground to the west and east, but 5.4 to the north and south. The willows are set by hand just
 * outside the rim and the lotus inside it, so they must move along with it.
 */
const spring = oval(46, 50, 6, 3.6)
/**
 * Covers x 70 to 90 and y 70 to 84, with x 80 as its middle line. The pagoda stands on that line,
 * the lions 4.6 cells to either side and the outer steles 8.4 or 8, so a shift of the square has
 * to be given to them too.
 */
const square = rect(70, 70, 20, 14, 2)
/**
 * Covers x 26 to 60 and y 26 to 31.6, between the city walls in row 23 and the archway and houses
 * near row 35. The way through (40, 30) crosses it from north to south.
 */
const street = rect(26, 26, 34, 5.6, 1)

/**
 * Two ways leave the map, at x -6 in the west and x 104 in the east. Which steles are broken
 * follows from their place in the list: at the square the first is whole and the other three are
 * broken, while in the longer list `i % 3 !== 1` keeps numbers 1, 4 and 7 whole. Inserting a point
 * shifts this for those after it.
 */
export const m1061 = land({
  id: 'm1061',
  name: '流沙城',
  cols: 96,
  rows: 96,
  mood: 'desert',
  wayWidth: 7,
  clearings: [
    [14, 16, 10, 7],
    [38, 14, 9, 6],
    [66, 15, 11, 7],
    [40, 30, 16, 7],
    [84, 36, 9, 8],
    [46, 50, 14, 9],
    [14, 44, 9, 8],
    [74, 56, 9, 7],
    [16, 74, 10, 8],
    [44, 78, 11, 8],
    [80, 78, 13, 9],
  ],
  ways: [
    [-6, 14, 6, 15, 14, 16, 26, 14, 38, 14, 52, 14, 66, 15],
    [14, 16, 15, 30, 14, 44, 28, 48, 46, 50],
    [38, 14, 39, 22, 40, 30, 43, 40, 46, 50, 60, 54, 74, 56, 80, 66, 80, 78],
    [66, 15, 78, 24, 84, 36, 81, 47, 74, 56],
    [14, 44, 13, 60, 16, 74, 30, 77, 44, 78, 60, 79, 80, 78, 90, 79, 104, 79],
  ],
  camp: { name: '驼队歇脚处', shape: oval(13, 15, 12, 8) },
  waters: [{ shape: spring, depth: 50 }],
  paving: [
    { style: 'cobbles', shape: street },
    { style: 'slabs', shape: square },
  ],
  sand: everywhere,
  heights: [
    { shape: oval(60, 36, 7, 3.6), height: 120 },
    { shape: oval(28, 62, 6, 3.2), height: 100 },
    { shape: oval(60, 68, 5, 3), height: 90 },
  ],
  things: [
    put('tent', 9, 11.8, { color: '#b5643c' }, { turn: 84 }),
    put('tent', 17.6, 10.8, { color: '#c9a25c' }, { turn: 100 }),
    put('tent', 20.4, 18, { color: '#7d5a78' }, { turn: 96 }),
    put('hearth', 13.4, 18.4, {}),
    put('cart', 8, 19.4, {}, { turn: 14 }),
    put('goods', 12.8, 11.4, {}),
    put('stall', 15, 22.2, { color: '#b8452e', wares: 'cloth' }),
    put('banner', 23.4, 13, { color: '#b8452e' }),
    // the ruins of the city
    put('cityWall', 30, 23, { length: 380, height: 150 }),
    put('cityWall', 52, 23, { length: 460, height: 150 }),
    put('archway', 43, 34.6, { width: 260, tiles: '#9a6a44' }),
    put('house', 29.4, 35.6, { width: 240, depth: 180, tiles: '#a9744a', color: '#d9b98a', hip: 0 }),
    put('house', 53, 35, { width: 260, depth: 180, tiles: '#a9744a', color: '#d9b98a', hip: 0 }),
    put('cityWall', 74, 68.4, { length: 300, height: 160 }),
    put('cityWall', 86.4, 68.4, { length: 340, height: 160 }),
    put('pagoda', 80, 72, { width: 150, floors: 3, tiles: '#a0683c' }),
    put('lion', 75.4, 76, {}, { size: 1.2 }),
    put('lion', 84.6, 76, {}, { size: 1.2 }),
    ...toPoints([71.6, 74, 88.4, 74, 72, 81, 88, 81]).map(([x, y], i) =>
      put('stele', x, y, { broken: i > 0 }, { size: 1.25 }),
    ),
    ...toPoints([62, 11, 70, 10.6, 82, 32, 88, 33, 12, 69.6, 20, 71, 40, 73.4, 49, 73.8, 10, 40]).map(
      ([x, y], i) => put('stele', x, y, { broken: i % 3 !== 1 }, { size: 1.1 }),
    ),
    put('well', 34, 12, {}),
    put('cart', 70.6, 53.4, {}, { turn: -10 }),
    // willows, reeds and lotus at the spring
    ...toPoints([39.4, 47.4, 52.8, 47, 41, 54.6]).map(([x, y], i) => put('willow', x, y, {}, { variant: i })),
    ...toPoints([40.4, 51.2, 51.6, 52.6, 46.6, 46.2, 49.8, 54]).map(([x, y], i) =>
      put('reeds', x, y, {}, { variant: i % 3 }),
    ),
    put('lotus', 45, 50, {}),
  ],
  wilds: {
    gap: 3.8,
    // Needs no roll, since rock is the one kind here. What sets it apart from `low` is the `tall`
    // option and the larger numbers for the pose, 1.3 and 0.9 against 0.8 and 0.5.
    tall: (x, y, random) => put('rock', x, y, { color: '#b5805a', tall: 1.9 }, randomPose(random, 1.3, 0.9)),
    low: (x, y, random) => put('rock', x, y, { color: '#b98a62' }, randomPose(random, 0.8, 0.5)),
  },
  litter: {
    gap: 5,
    // The limits are cumulative: 62% rocks, 10% logs and 28% gold bushes, so 0.65 gives logs.
    // Their own `turn`, from -40 to 40, is written after the spread because the later key wins.
    make(x, y, random) {
      const roll = random()
      if (roll < 0.62) return put('rock', x, y, { color: '#c09468' }, randomPose(random, 0.35))
      if (roll < 0.72) return put('logs', x, y, {}, { ...randomPose(random, 0.6), turn: random() * 80 - 40 })
      return put('bush', x, y, { color: 'gold' }, randomPose(random, 0.4, 0.2))
    },
  },
})
