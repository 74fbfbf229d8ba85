// 落霞原: open meadows around a lake, red woods on the hills, old graves in the south.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose); lists of points go x, y, x, y, ...
import { randomPose } from './land'
import { around, type MapPlan, put, scatter, type Thing } from './plan'
import { difference, inset, outside, oval, patch, rect, type Shape, toPoints, union, way } from './shapes'

const lake = patch([22, 56, 30, 49, 41, 51, 46, 59, 42, 68, 33, 72, 24, 68])
const brook = way([44, 62, 54, 66, 60, 76, 58, 88, 64, 98, 62, 112, 70, 124, 68, 145], 3.4)

const road = union(
  way([70, -4, 69, 10, 74, 24, 70, 38, 74, 52, 78, 66, 74, 80, 80, 96, 78, 112, 84, 126], 3.6),
  way([70, 38, 56, 40, 44, 44, 30, 42, 16, 48, 14, 62, 18, 78, 30, 88, 34, 102, 28, 116], 2.8),
  way([78, 66, 92, 64, 104, 56, 112, 46], 2.8),
  way([74, 80, 60, 82, 48, 84, 34, 90], 2.6),
  way([80, 96, 94, 102, 106, 108, 114, 118], 2.8),
)

const camp = oval(82, 14, 7, 5)
/** The graves and the land around them, where no single trees stand. */
const graves = oval(107, 112, 15, 12)
const redWood = oval(112, 48, 20, 18)
const bambooWood = oval(26, 112, 18, 16)
const deepWood = oval(52, 118, 10, 12)
const northWood = oval(22, 24, 9, 5.5)
const eastWood = oval(122, 92, 9, 14)
const orchard = oval(92, 36, 8, 6)
const farm = rect(84.5, 66.8, 11, 8)

/** Everything outside of the irregular border of the plain. */
const edge = difference(
  rect(-20, -20, 180, 180),
  patch([
    8, 8, 40, 5, 66, 2, 74, 2, 110, 6, 133, 12, 134, 44, 131, 80, 134, 112, 128, 134, 96, 135, 60, 134, 24,
    133, 7, 126, 9, 90, 5, 50,
  ]),
)

const hills: NonNullable<MapPlan['heights']> = [
  {
    // all around the plain, but for the pass in the north
    shape: difference(edge, way([70, -10, 70, 8], 14)),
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
  // an old circle of seven stones
  ...[0, 1, 2, 3, 4, 5, 6].map(i =>
    put(
      'stele',
      24 + Math.cos(i * 0.9) * 4.6,
      41 + Math.sin(i * 0.9) * 3,
      { broken: i % 2 === 1 },
      { size: 0.9 + (i % 3) * 0.12 },
    ),
  ),
  // by the road
  put('banner', 67, 35.4, { color: '#a8352a' }),
  put('lamp', 78.4, 63, { stone: true }),
  put('lamp', 72, 83, { stone: true }),
  put('stele', 81.6, 98.4, {}),
  // the graves
  ...toPoints([
    98, 106, 103, 104, 109, 103.5, 115, 106, 97, 113, 104, 112, 111, 111.5, 117, 114, 102, 119, 112, 120,
  ]).map(([x, y], i) => put('stele', x, y, { broken: i % 3 === 1 }, { size: 1.05 })),
  put('archway', 92.5, 102.8, { width: 260, tiles: '#5a5f60' }),
  put('censer', 107, 115.6, {}, { size: 0.85 }),
  ...toPoints([28, 58, 37, 56, 33, 66, 26, 64]).map(([x, y], i) =>
    put('lotus', x, y, {}, { variant: i % 3, size: 1.2 }),
  ),
  ...toPoints([22.6, 60, 44.8, 65, 31, 71, 42, 52.6, 57, 74, 60.6, 93, 66, 119]).map(([x, y], i) =>
    put('reeds', x, y, {}, { variant: i % 3 }),
  ),
]

/** The ground between the graves, which stays free. */
const graveyard = oval(107, 112, 12, 9)
const taken = union(road, farm, lake, brook, camp, graveyard, around(things, 0.8))
/** The steep sides of the hills, on which nothing stands. */
const slopes: Shape = (x, y) => {
  // `edge` instead of the first hills, which leave out the pass
  const shapes = [edge, ...hills.slice(1).map(({ shape }) => shape)]
  return Math.min(...shapes.map(shape => Math.abs(shape(x, y)) - 1.4))
}
/** Where nothing may be scattered: taken ground, and slopes. */
const occupied = union(taken, slopes)

const bounds = [3, 3, 137, 137] as const
const pose = (random: () => number, smallest = 0.82) => randomPose(random, smallest, 0.32)

const woods = [
  ...scatter({ seed: 1, shape: redWood, gap: 4, bounds, taken: occupied }, (x, y, random) =>
    put('broadTree', x, y, { color: random() < 0.6 ? 'maple' : 'gold' }, pose(random)),
  ),
  ...scatter({ seed: 2, shape: bambooWood, gap: 3.4, bounds, taken: occupied }, (x, y, random) =>
    random() < 0.85 ? put('bamboo', x, y, {}, pose(random)) : put('pine', x, y, {}, pose(random)),
  ),
  ...scatter(
    { seed: 3, shape: union(deepWood, northWood, eastWood), gap: 4, bounds, taken: occupied },
    (x, y, random) =>
      random() < 0.45
        ? put('pine', x, y, {}, pose(random, 0.9))
        : put('broadTree', x, y, random() < 0.3 ? { color: 'fresh' } : {}, pose(random, 0.9)),
  ),
  ...scatter(
    {
      seed: 4,
      // a ring around the lake, from one to three cells from its shore
      shape: (x, y) => Math.abs(lake(x, y) - 2) - 1,
      gap: 5.2,
      bounds,
      taken: union(occupied, redWood),
    },
    (x, y, random) => put('willow', x, y, {}, pose(random)),
  ),
  ...scatter({ seed: 8, shape: orchard, gap: 4.6, bounds, taken: occupied }, (x, y, random) =>
    put('broadTree', x, y, { color: random() < 0.7 ? 'plum' : 'white' }, pose(random, 0.78)),
  ),
  // forest on the hills that surround the plain
  ...scatter(
    {
      seed: 5,
      shape: inset(edge, 1.3),
      gap: 3.3,
      bounds: [-9, -9, 149, 153],
      taken: way([70, -10, 70, 12], 15),
    },
    (x, y, random) => {
      const isNearRedWood = x > 84 && y < 74
      if (isNearRedWood)
        return put('broadTree', x, y, { color: random() < 0.6 ? 'maple' : 'gold' }, pose(random))
      return random() < 0.45 ? put('pine', x, y, {}, pose(random)) : put('broadTree', x, y, {}, pose(random))
    },
  ),
]

/** Single trees outside of the woods. */
const loneTrees = scatter(
  {
    seed: 6,
    shape: outside(edge),
    gap: 8,
    bounds,
    taken: union(occupied, around(woods, 1.4), graves, camp),
  },
  (x, y, random) => {
    const roll = random()
    const look = pose(random, 0.9)
    if (roll < 0.2) return put('broadTree', x, y, { color: 'plum' }, look)
    if (roll < 0.42) return put('broadTree', x, y, { color: 'maple' }, look)
    if (roll < 0.55) return put('broadTree', x, y, { color: 'gold' }, look)
    if (roll < 0.75) return put('pine', x, y, {}, look)
    return put('broadTree', x, y, { color: 'fresh' }, look)
  },
)

/** Rocks, logs and bushes. */
const smallThings = scatter(
  {
    seed: 7,
    shape: outside(edge),
    gap: 4.4,
    bounds,
    taken: union(occupied, around([...woods, ...loneTrees], 0.8)),
  },
  (x, y, random) => {
    const roll = random()
    if (roll < 0.42) return put('rock', x, y, {}, pose(random, 0.45))
    if (roll < 0.5) return put('logs', x, y, {}, { ...pose(random, 0.7), turn: random() * 80 - 40 })
    if (roll < 0.66) return put('bush', x, y, { color: 'maple' }, pose(random, 0.7))
    if (roll < 0.8) return put('bush', x, y, { flowers: '#fff3dc' }, pose(random, 0.7))
    return put('bush', x, y, { color: 'fresh', flowers: '#f7a3bd' }, pose(random, 0.7))
  },
)

export const m1021: MapPlan = {
  id: 'm1021',
  res: '1021',
  name: '落霞原',
  cols: 140,
  rows: 140,
  mood: 'day',
  // the road, and trodden ground in the camp and between the graves
  path: union(road, oval(82, 15, 5.5, 3.6), oval(107, 112, 9, 6)),
  waters: [
    { shape: lake, depth: 85 },
    { shape: brook, depth: 48 },
  ],
  // in the red wood and around the graves
  autumn: union(oval(110, 44, 24, 24), oval(107, 112, 13, 11)),
  heights: hills,
  things: [...things, ...woods, ...loneTrees, ...smallThings],
  areas: [
    { id: 1, name: '落霞原', fight: true, shape: rect(0, 0, 140, 140) },
    // the camp, and the pass with the northern gate
    { id: 2, name: '猎户营地', fight: false, shape: union(camp, rect(63, 0, 14, 12)) },
  ],
}
