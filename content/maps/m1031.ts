// 苍梧林: an old forest with clearings, a dark pond in its middle, and a ruined shrine at its end.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose), clearings [x, y, half width, half height]; ways and other lists of points go x, y, x, y, ...
import { land, randomPose } from './land'
import { put } from './plan'
import { oval, toPoints, way } from './shapes'

/**
 * Spans x 40.6 to 53.4 and y 33 to 41, inside the clearing of the same centre. The ways stop at
 * its rim, as at (47, 30), (40, 38) and (54, 38), and the lotus stand within it, so all of these
 * need new numbers if it moves or grows.
 */
const pond = oval(47, 37, 6.4, 4)
/**
 * Starts at (52, 38), which is inside the pond, so the two waters join without a gap, and ends at
 * y 104, past the 96 rows, so that it runs off the southern edge. The three bridges are placed by
 * hand where ways cross it; a new course needs new places for them.
 */
const brook = way([52, 38, 60, 46, 58, 56, 62, 66, 56, 78, 58, 104], 2.6)

/**
 * Each way ends in a clearing or outside the 96 by 96 cells, and ways meet by repeating a point,
 * such as (22, 37). Keep such points equal when one is moved.
 */
export const m1031 = land({
  id: 'm1031',
  name: '苍梧林',
  cols: 96,
  rows: 96,
  mood: 'forest',
  clearings: [
    [16, 13, 9, 6],
    [36, 15, 8, 6],
    [57, 12, 8, 5.5],
    [80, 17, 9, 7],
    [22, 37, 9, 7],
    [47, 37, 12, 9],
    [79, 42, 8, 7],
    [14, 62, 8, 7],
    [39, 62, 9, 7],
    [73, 64, 8, 6],
    [26, 83, 9, 6],
    [80, 84, 11, 7.5],
  ],
  ways: [
    [16, -4, 15, 8, 26, 15, 36, 15, 47, 13, 57, 12, 69, 15, 80, 17],
    [36, 15, 40, 25, 47, 30],
    [16, 13, 19, 25, 22, 37, 34, 38, 40, 38],
    [80, 17, 82, 30, 79, 42, 76, 53, 73, 64, 78, 74, 80, 84],
    [54, 38, 66, 42, 79, 42],
    [22, 37, 16, 49, 14, 62, 19, 73, 26, 83],
    [14, 62, 27, 60, 39, 62, 50, 61, 60, 61, 73, 64],
    [26, 83, 42, 80, 57, 82, 68, 85, 80, 84, 91, 86, 102, 86],
  ],
  camp: { name: '猎人木屋', shape: oval(15, 11, 11, 7) },
  waters: [
    { shape: pond, depth: 60 },
    { shape: brook, depth: 40 },
  ],
  heights: [
    { shape: oval(62, 29, 6, 3.4), height: 90 },
    { shape: oval(30, 50, 5.5, 3), height: 80 },
    { shape: oval(92, 66, 6, 5), height: 110 },
  ],
  things: [
    put('archway', 16, 5, { width: 260, tiles: '#4f6048' }),
    put('house', 9.4, 11.6, { width: 230, depth: 170, tiles: '#6a6a44', color: '#b9a37e', hip: 0 }),
    put('logs', 13, 15.2, {}),
    put('hearth', 18.6, 15.4, {}),
    put('goods', 21.6, 10.4, {}),
    put('lamp', 12.6, 6.6, {}),
    put('lamp', 19.4, 6.6, {}),
    put('bridge', 59.6, 61.6, { length: 220, width: 150, wood: true, rise: 10 }),
    put('bridge', 56.8, 82, { length: 220, width: 150, wood: true, rise: 10 }),
    put('bridge', 57.4, 41.4, { length: 230, width: 140, wood: true, rise: 10 }),
    // the ruined shrine
    put('archway', 71.4, 84.6, { width: 220, tiles: '#55604f' }, { turn: 90 }),
    put('censer', 80, 80.6, {}),
    ...toPoints([74, 79, 86, 79, 74.5, 89, 86.5, 89]).map(([x, y], i) =>
      put('lamp', x, y, { stone: true }, { variant: i }),
    ),
    ...toPoints([76.6, 77.4, 80, 76.8, 83.4, 77.4, 40, 58, 22, 32.4, 77, 38, 36, 10.6]).map(([x, y], i) =>
      put('stele', x, y, { broken: i % 2 === 1 }, { size: 1.15 }),
    ),
    ...toPoints([44, 36, 49, 38, 46, 39, 50.4, 35.8]).map(([x, y], i) =>
      put('lotus', x, y, {}, { variant: i % 3, size: 1.15 }),
    ),
    ...toPoints([41, 39, 53.4, 34.8, 57.6, 50, 61, 70, 55.6, 76]).map(([x, y], i) =>
      put('reeds', x, y, {}, { variant: i % 3 }),
    ),
  ],
  wilds: {
    gap: 3.1,
    // One roll picks both kind and colour: below 0.24 a pine, from there to 0.4 a jade tree, above
    // that a plain one. A roll of 0.3 gives jade, so even rolls make 24% pines, 16% jade and 60%
    // plain.
    tall(x, y, random) {
      const roll = random()
      if (roll < 0.24) return put('pine', x, y, {}, randomPose(random, 0.95, 0.4))
      return put('broadTree', x, y, roll < 0.4 ? { color: 'jade' } : {}, randomPose(random, 0.95, 0.4))
    },
    // The second test sees only rolls of 0.3 and more, so the shares are 30% rocks, 50% plain
    // bushes and 20% jade ones.
    low(x, y, random) {
      const roll = random()
      if (roll < 0.3) return put('rock', x, y, { color: '#84877a' }, randomPose(random, 0.8))
      return put('bush', x, y, roll < 0.8 ? {} : { color: 'jade' }, randomPose(random, 0.9))
    },
  },
  litter: {
    gap: 3.6,
    // Shares are 30% rocks, 12% logs, 28% plain bushes and 30% flowering ones. For logs, `turn`
    // has to follow the spread to win over a turn from the pose; a draw of 0.25 makes it -20,
    // within a range of -40 to 40.
    make(x, y, random) {
      const roll = random()
      if (roll < 0.3) return put('rock', x, y, { color: '#84877a' }, randomPose(random, 0.4))
      if (roll < 0.42) return put('logs', x, y, {}, { ...randomPose(random, 0.7), turn: random() * 80 - 40 })
      return put(
        'bush',
        x,
        y,
        roll < 0.7 ? {} : { color: 'fresh', flowers: '#f1e3ff' },
        randomPose(random, 0.55),
      )
    },
  },
})
