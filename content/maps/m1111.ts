// 黑铁关: a border fortress held by rebels. Three rows of courts lie behind a moat; the last is the general's.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose); ways and other lists of points go x, y, x, y, ...
import { land, randomPose } from './land'
import { put } from './plan'
import { difference, oval, rect, toPoints, union } from './shapes'
import { CELL } from './Terrain'

const stone = '#85837d'
const dark = '#6d6b69'
const slate = '#4a5154'

/** A wall from west to east in row `y`. */
const wall = (y: number, from: number, to: number, height = 150) =>
  put('cityWall', (from + to) / 2, y, { length: (to - from) * CELL, height, color: stone })
/** A lower wall from north to south in column `x`. */
const partition = (x: number, from: number, to: number) =>
  put('cityWall', x, (from + to) / 2, { length: (to - from) * CELL, height: 105, color: dark }, { turn: 90 })
const barracks = (x: number, y: number, width = 300) =>
  put('house', x, y, { width, depth: 170, tiles: slate, color: '#b5aa94', wood: '#6b3a2c', hip: 0 })

/** The moat, which is as long as the picture is wide, with its margins. */
const moat = rect(-30, 71.4, 160, 3.2)
const drillGround = rect(36, 51.4, 25, 13, 1.5)
/** The court before the general's hall. */
const hallCourt = rect(32, 12.6, 32, 12.4, 1)

export const m1111 = land({
  id: 'm1111',
  name: '黑铁关',
  cols: 96,
  rows: 96,
  mood: 'fortress',
  wayWidth: 6,
  clearings: [],
  halls: rect(4, 4.5, 88, 87.5, 3),
  ways: [
    [14, 104, 14, 92, 18, 84, 32, 83, 48, 80, 48, 70, 48, 57, 48, 47, 48, 36, 48, 27, 48, 18],
    [48, 80, 64, 84, 80, 82, 82, 70, 80, 57],
    [16, 57, 32, 57, 48, 57, 64, 57, 80, 57],
    [14, 57, 14, 47, 16, 37, 30, 37, 48, 37, 66, 37, 80, 37, 80, 27, 80, 16, 92, 15, 104, 15],
    [16, 37, 14, 27, 14, 15],
  ],
  camp: { name: '降卒营', shape: oval(14, 84, 11.5, 8.5) },
  // a ring around the camp, where the guilds wait until their wars begin
  gates: difference(oval(14, 84, 14.5, 11.5), oval(14, 84, 11.5, 8.5)),
  waters: [{ shape: moat, depth: 60, walled: true }],
  paving: [
    // the northern bank of the moat, and the southern ends of its bridges
    {
      style: 'cobbles',
      shape: union(rect(-30, 69.9, 160, 1.5), rect(44, 74, 8, 1.6), rect(78.4, 74, 7.2, 1.6)),
    },
    // the general's road, and its wider part in the middle courts
    { style: 'cobbles', shape: union(rect(44.8, 25, 6.4, 45), rect(39, 31, 18, 12, 2)) },
    // before the barracks, and in the court of the stores
    { style: 'slabs', shape: rect(7, 31, 16, 4.6, 0.6) },
    { style: 'planked', shape: rect(8, 12.4, 14, 9.6, 0.4) },
    { style: 'plaza', shape: hallCourt },
  ],
  // also between the forges, and in the court of the kennels
  sand: union(drillGround, rect(73, 33, 15, 9, 3), oval(79, 58, 8, 5)),
  swept: union(drillGround, hallCourt),
  things: [
    // ---- the walls, from south to north; their gaps are passages, and a breach in the first one ----
    wall(69, -6, 42, 190),
    put('gatehouse', 48, 69, { color: stone }),
    wall(69, 54, 77.4, 190),
    wall(69, 86.4, 96, 190),
    put('rubble', 77.2, 70.2, { color: stone }, { size: 1.3 }),
    put('rubble', 86.8, 70, { color: stone }, { size: 1.2, variant: 1 }),
    put('bastion', 30, 69.4, { color: stone }),
    put('bastion', 66, 69.4, { color: stone }),
    wall(47.4, 0, 10.4),
    wall(47.4, 17.6, 42),
    put('gatehouse', 48, 47.4, { color: stone, flags: '#3f3c3a' }),
    wall(47.4, 54, 102),
    wall(27, 0, 10.4),
    wall(27, 17.6, 42),
    put('gatehouse', 48, 27, { color: dark, flags: '#8c2a20' }),
    wall(27, 54, 76.4),
    wall(27, 83.6, 96),
    ...toPoints([9.6, 47.6, 18.4, 47.6, 9.6, 27.2, 18.4, 27.2, 75.6, 27.2, 84.4, 27.2]).map(([x, y]) =>
      put('bastion', x, y, { height: 190, color: dark, halfWidth: 62 }),
    ),
    partition(32, 48.3, 53.4),
    partition(32, 60.6, 68),
    partition(64, 48.3, 53.4),
    partition(64, 60.6, 68),
    partition(30, 28, 33.4),
    partition(30, 40.6, 46.6),
    partition(67, 28, 33.4),
    partition(67, 40.6, 46.6),
    partition(27, 3, 26),
    partition(69, 3, 26),

    // ---- outside: the camp of those who surrendered, and the siege engines ----
    put('tent', 7.6, 80, { color: '#a99a78' }, { turn: 84 }),
    put('tent', 20.4, 79.4, { color: '#8d8467' }, { turn: 98 }),
    put('hearth', 9.6, 86, {}),
    put('goods', 13.4, 78.4, {}),
    put('cart', 7.4, 90, {}, { turn: 12 }),
    put('standard', 17.6, 77.6, { color: '#d8d0ba' }),
    put('catapult', 37, 80, {}, { turn: -68 }),
    put('catapult', 58, 81, {}, { turn: -104 }),
    put('catapult', 34, 88.6, { broken: true }, { turn: -40, variant: 1 }),
    put('stakes', 40.4, 77.4, {}, { turn: 6 }),
    put('stakes', 55.6, 77.4, {}, { turn: -8, variant: 1 }),
    put('logs', 60, 88.4, {}, { turn: 20 }),
    ...toPoints([69, 78, 74, 77, 88.4, 78.6, 90, 84]).map(([x, y], i) =>
      put('stakes', x, y, {}, { turn: i * 17 - 20, variant: i % 3 }),
    ),
    ...toPoints([70.4, 87.6, 79, 89.4, 88, 88.6]).map(([x, y], i) => put('swords', x, y, {}, { variant: i })),
    put('standard', 72, 83, { color: '#7b2a22', torn: true }),
    put('standard', 87, 81.4, { color: '#33302f', torn: true }, { variant: 1 }),
    put('cart', 66.4, 90, {}, { turn: -30 }),
    put('bridge', 48, 73, { length: 250, width: 360, wood: true, rise: 8 }, { turn: 90 }),
    put('bridge', 82, 73, { length: 250, width: 330, wood: true, rise: 4 }, { turn: 90 }),

    // ---- the lower courts: tents, drill ground, kennels ----
    ...toPoints([7.6, 51.8, 19.8, 51.4, 24.4, 52, 29, 51.4]).map(([x, y], i) =>
      put('tent', x, y, { color: i % 2 ? '#7e3a2c' : '#8f8468' }, { turn: 90 + ((i * 7) % 12) - 6 }),
    ),
    put('marquee', 8, 58.6, { color: '#b6a581', trim: '#7b2f25' }),
    put('hearth', 12.6, 62, {}),
    put('rack', 27, 62.4, {}),
    ...toPoints([38.4, 53, 42, 52.6, 54.4, 52.6, 58, 53]).map(([x, y], i) =>
      put('dummy', x, y, {}, { variant: i % 2 }),
    ),
    put('rack', 37.6, 62.6, {}),
    put('rack', 58.4, 62.6, { shield: '#3d4a52' }, { variant: 1 }),
    put('drum', 61.6, 51.2, {}, { size: 1.2 }),
    put('drum', 34.8, 51.2, {}, { size: 1.2 }),
    ...toPoints([69, 51, 75, 51, 85, 51, 91, 51]).map(([x, y]) => put('fence', x, y, { length: 270 })),
    put('house', 80, 51, {
      width: 240,
      depth: 150,
      tiles: '#6f5d42',
      color: '#a8977a',
      wood: '#5b3c28',
      hip: 0,
    }),
    ...toPoints([68.4, 55, 90, 60.4, 90.4, 57.4]).map(([x, y]) => put('fence', x, y, { length: 170 })),
    put('rack', 83.6, 54.4, { shield: '#5d4a32' }, { variant: 2 }),
    put('well', 88.6, 53.6, {}),
    put('cart', 72.4, 62.4, {}, { turn: 8 }),
    put('cart', 67.4, 60.6, {}, { turn: -24, variant: 1 }),
    put('goods', 88.6, 58, {}, { variant: 1 }),

    // ---- the middle courts: barracks, the general's road, forges ----
    barracks(7.8, 31.4, 240),
    barracks(22.4, 31.2, 340),
    put('well', 24.6, 41.6, {}),
    put('rack', 7.6, 43.4, { shield: '#3d4a52' }),
    ...toPoints([40, 32, 56, 32, 40, 42.4, 56, 42.4]).map(([x, y], i) =>
      put('standard', x, y, { color: i % 2 ? '#33302f' : '#7d2a21' }),
    ),
    ...toPoints([44, 31, 52, 31]).map(([x, y]) => put('lion', x, y, {}, { size: 1.25 })),
    ...toPoints([35.4, 34, 60.8, 34, 35.4, 42, 60.8, 42]).map(([x, y], i) =>
      i % 2 ? put('stakes', x, y, { length: 130 }) : put('goods', x, y, {}, { variant: i }),
    ),
    put('house', 88, 31.4, {
      width: 250,
      depth: 160,
      tiles: '#5b4a42',
      color: '#94836f',
      wood: '#4b3226',
      hip: 0,
    }),
    put('catapult', 73.4, 33, {}, { turn: -20, variant: 1 }),
    put('logs', 71, 43, {}, { turn: 10 }),
    put('logs', 74.6, 44, {}, { turn: -14, variant: 1 }),
    ...toPoints([84, 33.4, 89.6, 36]).map(([x, y]) => put('brazier', x, y, {}, { size: 1.5 })),
    put('rack', 88.4, 43, {}, { variant: 1 }),

    // ---- the upper courts: stores, the general's hall, a field of swords ----
    barracks(8.4, 8.4, 260),
    put('house', 20, 8.4, {
      width: 330,
      depth: 200,
      tiles: '#7a6a48',
      color: '#b9a988',
      wood: '#5b3c28',
      hip: 0,
    }),
    ...toPoints([6.6, 15, 6.4, 19, 24, 13, 24.4, 20.6, 7.4, 22.6]).map(([x, y], i) =>
      put('goods', x, y, {}, { variant: i % 3, size: 1.15 }),
    ),
    put('cart', 22, 23, {}, { turn: -12 }),
    put('house', 48, 8.6, {
      width: 620,
      depth: 230,
      floors: 2,
      wall: 150,
      grand: true,
      tiles: '#3d4447',
      color: '#8f8371',
      wood: '#5e2a20',
    }),
    ...toPoints([32, 8.4, 64, 8.4]).map(([x, y]) => put('bastion', x, y, { height: 300, color: dark })),
    ...toPoints([33, 13.6, 63, 13.6, 33, 22.4, 63, 22.4]).map(([x, y]) =>
      put('brazier', x, y, {}, { size: 1.5 }),
    ),
    ...toPoints([38, 12, 58, 12, 30, 15, 66, 15, 30, 20, 66, 20]).map(([x, y], i) =>
      put('standard', x, y, { color: i % 2 ? '#33302f' : '#8c2a20' }),
    ),
    ...toPoints([73, 8, 78, 6.6, 83.6, 7.4, 88.6, 8.6, 73, 22, 88.4, 21.6, 72, 14.6]).map(([x, y], i) =>
      put('swords', x, y, { count: 8 }, { variant: i % 4, size: 1.2 }),
    ),
    ...toPoints([75.6, 9.4, 81, 8.8, 86.2, 9.8]).map(([x, y], i) =>
      put('stele', x, y, { broken: i === 1 }, { size: 1.25 }),
    ),
    put('standard', 90, 11, { color: '#33302f', torn: true }),
    put('standard', 71.4, 18.6, { color: '#7b2a22', torn: true }, { variant: 2 }),
  ],
  wilds: {
    gap: 3.3,
    tall(x, y, random) {
      const roll = random()
      if (roll < 0.4) return put('pine', x, y, {}, randomPose(random, 0.9, 0.4))
      return put('rock', x, y, { color: '#857d70', tall: 1.6 }, randomPose(random, 1.2, 0.8))
    },
    low: (x, y, random) => put('rock', x, y, { color: '#8a8274' }, randomPose(random, 0.8, 0.4)),
  },
  litter: {
    gap: 5.4,
    make(x, y, random) {
      const roll = random()
      if (roll < 0.5) return put('rock', x, y, { color: '#938b7c' }, randomPose(random, 0.3))
      if (roll < 0.62) return put('swords', x, y, { count: 2 }, randomPose(random, 0.9, 0.2))
      return put('bush', x, y, { color: 'gold' }, randomPose(random, 0.4, 0.2))
    },
  },
})
