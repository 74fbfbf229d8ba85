// 落霞原: open meadows round a lake, red woods on the hills, old graves in the south.
import { around, type MapPlan, put, strew, type Thing } from './plan'
import { any, less, outside, oval, pairs, patch, rect, type Shape, way } from './shapes'

const lake = patch([22, 56, 30, 49, 41, 51, 46, 59, 42, 68, 33, 72, 24, 68])
const brook = way([44, 62, 54, 66, 60, 76, 58, 88, 64, 98, 62, 112, 70, 124, 68, 145], 3.4)

const road = any(
  way([70, -4, 69, 10, 74, 24, 70, 38, 74, 52, 78, 66, 74, 80, 80, 96, 78, 112, 84, 126], 3.6),
  way([70, 38, 56, 40, 44, 44, 30, 42, 16, 48, 14, 62, 18, 78, 30, 88, 34, 102, 28, 116], 2.8),
  way([78, 66, 92, 64, 104, 56, 112, 46], 2.8),
  way([74, 80, 60, 82, 48, 84, 34, 90], 2.6),
  way([80, 96, 94, 102, 106, 108, 114, 118], 2.8),
)

const camp = oval(82, 14, 7, 5)
const graves = oval(107, 112, 15, 12)
const redWood = oval(112, 48, 20, 18)
const bambooWood = oval(26, 112, 18, 16)
const deepWood = oval(52, 118, 10, 12)
const northWood = oval(22, 24, 9, 5.5)
const eastWood = oval(122, 92, 9, 14)
const orchard = oval(92, 36, 8, 6)
const farm = rect(84.5, 66.8, 11, 8)

const edge = less(
  rect(-20, -20, 180, 180),
  patch([
    8, 8, 40, 5, 66, 2, 74, 2, 110, 6, 133, 12, 134, 44, 131, 80, 134, 112, 128, 134, 96, 135, 60, 134, 24,
    133, 7, 126, 9, 90, 5, 50,
  ]),
)

const hills: NonNullable<MapPlan['heights']> = [
  {
    shape: less(edge, way([70, -10, 70, 8], 14)),
    height: 190,
    edge: 0.9,
  },
  {
    shape: patch([96, 26, 110, 22, 126, 26, 128, 40, 116, 43, 102, 40]),
    height: 130,
    ramps: [[107, 42.5, 6]],
  },
  {
    shape: patch([10, 20, 24, 16, 36, 22, 34, 32, 20, 35, 11, 30]),
    height: 105,
    ramps: [[30, 33, 6]],
  },
  { shape: patch([94, 87, 105, 83.5, 116, 86, 113, 94, 100, 94]), height: 95 },
]

const things: Thing[] = [
  put('archway', 70, 8, { width: 400 }),
  put('lamp', 65.4, 9.6, {}),
  put('lamp', 74.6, 9.6, {}),
  // the hunters' camp
  put('tent', 80.5, 12.5, {}, { turn: 78 }),
  put('tent', 87, 13.5, { color: '#b9a98c' }, { turn: 112 }),
  put('hearth', 82.5, 16, {}),
  put('logs', 79.4, 17.6, {}, { turn: -25, size: 0.85 }),
  put('goods', 88.6, 17, {}),
  put('banner', 77, 14, { color: '#2f6f7f' }),
  put('fence', 84, 8.6, { length: 460 }),
  // a fisher's house by the lake
  put('house', 50, 47, { width: 300, depth: 210, tiles: '#7d6a4a', color: '#d9c9a2', hip: 0 }),
  put('fence', 57.4, 49.2, { length: 260 }),
  put('goods', 56, 51.6, {}, { variant: 1 }),
  put('boat', 40, 62, {}, { turn: 12 }),
  put('pavilion', 19, 63, { width: 150, tiles: '#7d5a48' }),
  put('bridge', 58.6, 82.4, { length: 250, width: 150, wood: true, rise: 12 }),
  put('bridge', 63.8, 112.4, { length: 250, width: 150, wood: true, rise: 12 }),
  // a farm by the road
  put('house', 101, 71, {
    width: 300,
    depth: 200,
    tiles: '#a08a5a',
    color: '#dccba4',
    wood: '#7d5a3c',
    hip: 0,
  }),
  put('crops', 87.4, 70.6, { width: 250, depth: 340 }),
  put('crops', 92.8, 70.6, { width: 230, depth: 340, color: '#d9b04a' }, { variant: 1 }),
  put('fence', 90, 66.4, { length: 560 }),
  put('cart', 97, 75, {}, { turn: 14 }),
  put('well', 106.4, 74, {}, { size: 0.9 }),
  // the stones of an old circle
  ...[0, 1, 2, 3, 4, 5, 6].map(i =>
    put(
      'stele',
      24 + Math.cos(i * 0.9) * 4.6,
      41 + Math.sin(i * 0.9) * 3,
      { broken: i % 2 === 1 },
      { size: 0.9 + (i % 3) * 0.12 },
    ),
  ),
  put('banner', 67, 35.4, { color: '#a8352a' }),
  put('lamp', 78.4, 63, { stone: true }),
  put('lamp', 72, 83, { stone: true }),
  put('stele', 81.6, 98.4, {}),
  // the graves
  ...pairs([
    98, 106, 103, 104, 109, 103.5, 115, 106, 97, 113, 104, 112, 111, 111.5, 117, 114, 102, 119, 112, 120,
  ]).map(([x, y], i) => put('stele', x, y, { broken: i % 3 === 1 }, { size: 1.05 })),
  put('archway', 92.5, 102.8, { width: 260, tiles: '#5a5f60' }),
  put('censer', 107, 115.6, {}, { size: 0.85 }),
  ...pairs([28, 58, 37, 56, 33, 66, 26, 64]).map(([x, y], i) =>
    put('lotus', x, y, {}, { variant: i % 3, size: 1.2 }),
  ),
  ...pairs([22.6, 60, 44.8, 65, 31, 71, 42, 52.6, 57, 74, 60.6, 93, 66, 119]).map(([x, y], i) =>
    put('reeds', x, y, {}, { variant: i % 3 }),
  ),
]

const taken = any(road, farm, lake, brook, camp, (x, y) => oval(107, 112, 12, 9)(x, y), around(things, 0.8))
const steepAt = hills.slice(1).map(h => h.shape)
const border: Shape = (x, y) =>
  Math.min(...steepAt.map(s => Math.abs(s(x, y)) - 1.4), Math.abs(edge(x, y)) - 1.4)
const free = any(taken, border)

const map = [3, 3, 137, 137] as const
const pose = (r: () => number, least = 0.82) => ({ variant: Math.floor(r() * 4), size: least + r() * 0.32 })

const woods = [
  ...strew(1, redWood, 4, map, free, (x, y, r) =>
    put('broadTree', x, y, { color: r() < 0.6 ? 'maple' : 'gold' }, pose(r)),
  ),
  ...strew(2, bambooWood, 3.4, map, free, (x, y, r) =>
    r() < 0.85 ? put('bamboo', x, y, {}, pose(r)) : put('pine', x, y, {}, pose(r)),
  ),
  ...strew(3, any(deepWood, northWood, eastWood), 4, map, free, (x, y, r) =>
    r() < 0.45
      ? put('pine', x, y, {}, pose(r, 0.9))
      : put('broadTree', x, y, r() < 0.3 ? { color: 'fresh' } : {}, pose(r, 0.9)),
  ),
  ...strew(
    4,
    (x, y) => Math.abs(lake(x, y) - 2) - 1,
    5.2,
    map,
    any(free, redWood),
    (x, y, r) => put('willow', x, y, {}, pose(r)),
  ),
  ...strew(8, orchard, 4.6, map, free, (x, y, r) =>
    put('broadTree', x, y, { color: r() < 0.7 ? 'plum' : 'white' }, pose(r, 0.78)),
  ),
  // the heights all round are closed by forest
  ...strew(
    5,
    (x, y) => edge(x, y) + 1.3,
    3.3,
    [-9, -9, 149, 153],
    way([70, -10, 70, 12], 15),
    (x, y, r) => {
      const red = x > 84 && y < 74
      if (red) return put('broadTree', x, y, { color: r() < 0.6 ? 'maple' : 'gold' }, pose(r))
      return r() < 0.45 ? put('pine', x, y, {}, pose(r)) : put('broadTree', x, y, {}, pose(r))
    },
  ),
]

const lonely = strew(6, outside(edge), 8, map, any(free, around(woods, 1.4), graves, camp), (x, y, r) => {
  const k = r()
  const at = pose(r, 0.9)
  if (k < 0.2) return put('broadTree', x, y, { color: 'plum' }, at)
  if (k < 0.42) return put('broadTree', x, y, { color: 'maple' }, at)
  if (k < 0.55) return put('broadTree', x, y, { color: 'gold' }, at)
  if (k < 0.75) return put('pine', x, y, {}, at)
  return put('broadTree', x, y, { color: 'fresh' }, at)
})

const small = strew(7, outside(edge), 4.4, map, any(free, around([...woods, ...lonely], 0.8)), (x, y, r) => {
  const k = r()
  if (k < 0.42) return put('rock', x, y, {}, pose(r, 0.45))
  if (k < 0.5) return put('logs', x, y, {}, { ...pose(r, 0.7), turn: r() * 80 - 40 })
  return put(
    'bush',
    x,
    y,
    k < 0.66 ? { color: 'maple' } : k < 0.8 ? { flowers: '#fff3dc' } : { color: 'fresh', flowers: '#f7a3bd' },
    pose(r, 0.7),
  )
})

export const m1021: MapPlan = {
  id: 'm1021',
  res: '1021',
  name: '落霞原',
  cols: 140,
  rows: 140,
  mood: 'day',
  path: any(road, oval(82, 15, 5.5, 3.6), oval(107, 112, 9, 6)),
  waters: [
    { shape: lake, depth: 85 },
    { shape: brook, depth: 48 },
  ],
  autumn: any(oval(110, 44, 24, 24), oval(107, 112, 13, 11)),
  heights: hills,
  things: [...things, ...woods, ...lonely, ...small],
  areas: [
    { id: 1, name: '落霞原', fight: true, shape: rect(0, 0, 140, 140) },
    { id: 2, name: '猎户营地', fight: false, shape: any(camp, rect(63, 0, 14, 12)) },
  ],
}
