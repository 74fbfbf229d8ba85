// 寒霜岭: pines under snow around a frozen lake, a pass with watch fires, and a hall of ice stones at its top.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose), clearings [x, y, half width, half height]; ways and other lists of points go x, y, x, y, ...
import { land, randomPose } from './land'
import { put } from './plan'
import { oval, toPoints, way } from './shapes'

/**
 * Spans x 39 to 61 and y 51.6 to 64.4. Three ways stop short of it, at (52, 66), (38, 54) and (47,
 * 50), so that one walks around the lake within its clearing; a larger oval would swallow their
 * ends.
 */
const lake = oval(50, 58, 11, 6.4)
/**
 * Begins at the eastern tip of the lake, x 61, and ends at x 106, beyond the 96 columns, so it
 * leaves the map in the east. The way along x 82 meets it near y 55, where the turned bridge
 * stands; move both together.
 */
const brook = way([61, 57, 72, 52, 82, 55, 92, 50, 106, 52], 2.8)

/**
 * The way in comes from y 102 in the south and the way out leaves at y -6 in the north. Of the
 * five steles, `i % 2 === 1` breaks numbers 1 and 3: the middle one of the three at the top, and
 * the one at (40, 76.4).
 */
export const m1071 = land({
  id: 'm1071',
  name: '寒霜岭',
  cols: 96,
  rows: 96,
  mood: 'snow',
  wayWidth: 6,
  clearings: [
    [80, 82, 10, 6.5],
    [60, 79, 9, 6],
    [36, 80, 9, 6.5],
    [15, 72, 9, 7],
    [50, 58, 16, 11],
    [82, 60, 9, 7],
    [20, 48, 9, 7],
    [80, 34, 9, 7],
    [46, 34, 11, 7],
    [18, 24, 9, 7],
    [52, 13, 12, 7],
  ],
  ways: [
    [80, 102, 80, 90, 80, 82, 70, 80, 60, 79, 48, 80, 36, 80, 25, 77, 15, 72],
    [60, 79, 56, 70, 52, 66],
    [80, 82, 83, 71, 82, 60, 82, 46, 80, 34, 68, 33, 46, 34],
    [15, 72, 17, 60, 20, 48, 18, 36, 18, 24, 30, 17, 52, 13, 62, 8, 64, -6],
    [20, 48, 32, 50, 38, 54],
    [46, 34, 47, 24, 52, 13],
    [46, 34, 46, 44, 47, 50],
  ],
  camp: { name: '烽火营', shape: oval(81, 84, 12, 8) },
  waters: [
    { shape: lake, depth: 26 },
    { shape: brook, depth: 34 },
  ],
  heights: [
    { shape: oval(33, 40, 5, 3), height: 100 },
    { shape: oval(66, 44, 6, 3.4), height: 120 },
    { shape: oval(34, 66, 5, 3), height: 90 },
    { shape: oval(70, 18, 8, 4), height: 140 },
  ],
  things: [
    put('archway', 80, 90.5, { width: 280, tiles: '#5a6672' }),
    put('house', 88, 80, { width: 240, depth: 170, tiles: '#6d7884', color: '#c9bda8', hip: 0 }),
    put('tent', 73.4, 80, { color: '#a98f6d' }, { turn: 80 }),
    put('tent', 75.6, 87, { color: '#8d9aa5' }, { turn: 104 }),
    put('hearth', 80, 79.4, {}),
    put('hearth', 57, 77.4, {}),
    put('hearth', 22, 50.4, {}),
    put('logs', 83.4, 86.4, {}),
    put('goods', 86.8, 86, {}),
    put('banner', 76.6, 76.6, { color: '#2f5f8f' }),
    put('banner', 64.6, 76, { color: '#2f5f8f' }),
    put('bridge', 82.2, 54.6, { length: 170, width: 230, wood: true, rise: 8 }, { turn: 90 }),
    put('boat', 57, 54.6, {}, { turn: -20 }),
    ...toPoints([46, 9, 58, 9, 43, 13, 61, 13.4]).map(([x, y], i) =>
      put('crystal', x, y, { color: '#a5e4ff' }, { variant: i % 3, size: 1.3 }),
    ),
    ...toPoints([40, 31.4, 52, 31.6, 14.6, 20.4, 22.6, 20, 76, 31, 10.4, 70]).map(([x, y], i) =>
      put('crystal', x, y, { color: '#8fd2f6' }, { variant: i % 3, size: 0.85 }),
    ),
    ...toPoints([48.4, 7.4, 52, 6.8, 55.6, 7.4, 40, 76.4, 80, 29.8]).map(([x, y], i) =>
      put('stele', x, y, { broken: i % 2 === 1 }, { size: 1.2 }),
    ),
    ...toPoints([72, 90, 88, 90.4]).map(([x, y]) => put('lamp', x, y, { stone: true })),
  ],
  wilds: {
    gap: 3.3,
    // No roll is drawn, because every tall plant here is a pine; the random source serves the pose
    // alone.
    tall: (x, y, random) => put('pine', x, y, {}, randomPose(random, 0.9, 0.45)),
    // The condition draws before the chosen branch hands the same source to `randomPose`. About
    // 60% become rocks; exactly 0.6 already gives a bush, as the test is strict.
    low: (x, y, random) =>
      random() < 0.6
        ? put('rock', x, y, { color: '#8f99a6' }, randomPose(random, 0.8))
        : put('bush', x, y, { color: 'pine' }, randomPose(random, 0.8)),
  },
  litter: {
    gap: 4.4,
    // Cumulative limits give 60% rocks, 15% logs and 25% bushes. The logs get a turn between -40
    // and 40, which replaces one from the pose since it comes after the spread.
    make(x, y, random) {
      const roll = random()
      if (roll < 0.6) return put('rock', x, y, { color: '#9aa5b2' }, randomPose(random, 0.4))
      if (roll < 0.75) return put('logs', x, y, {}, { ...randomPose(random, 0.7), turn: random() * 80 - 40 })
      return put('bush', x, y, { color: 'pine' }, randomPose(random, 0.5))
    },
  },
})
