// 九霄城: white terraces on islands over the clouds, where players of all servers meet.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose); lists of points go x, y, x, y, ...
import { balustradeAround, type Island } from './islands'
import { around, type MapPlan, put, scatter, type Thing } from './plan'
import { inset, intersection, outside, oval, rect, type Shape, toPoints, union } from './shapes'

const jade = '#4d857c'
const blue = '#5a7c98'
/** The colours of walls and woodwork. */
const sky = { color: '#f3eee2', wood: '#6288a4' }

const middle = [40, 46, 23, 18] as const
const north = [40, 17, 18, 12.5] as const
const west = [9, 42, 7, 6.5] as const
const east = [71, 42, 7, 6.5] as const
const south = [40, 73, 9.5, 5.6] as const
const islands: readonly Island[] = [middle, north, west, east, south]
/** The ground that joins the middle and the northern island. */
const neck = rect(33, 24, 14, 8)
const land = union(neck, ...islands.map(island => oval(...island)))

/** The paved ground: the middle of each island, and the street from the northern one to the south. */
const terraces: Shape = union(
  oval(40, 46, 16.6, 12),
  oval(40, 18.4, 11.6, 7.6),
  rect(35, 16, 10, 50),
  oval(9, 42, 4.8, 4.4),
  oval(71, 42, 4.8, 4.4),
  oval(40, 73, 6.6, 3.6),
)
/** The street from the western island to the eastern one. */
const crossing = rect(10, 40.2, 60, 4.6)

/** Where the balustrades are open: at both streets and at the neck. */
const gates = union(rect(10, 39.4, 60, 6.2), rect(35.6, 26, 8.8, 44), neck)

const things: Thing[] = [
  put('house', 40, 13.4, {
    width: 560,
    depth: 250,
    wall: 190,
    floors: 2,
    grand: true,
    plinth: 26,
    tiles: jade,
    ...sky,
  }),
  put('pagoda', 27, 16, { width: 150, floors: 3, tiles: blue, ...sky }),
  put('pagoda', 53, 16, { width: 150, floors: 3, tiles: blue, ...sky }),
  put('house', 25, 35.6, { width: 320, depth: 210, tiles: blue, sign: '#4d857c', ...sky }),
  put('house', 55, 35.6, { width: 320, depth: 210, tiles: blue, sign: '#a8402f', ...sky }),
  put('pavilion', 9, 40.4, { width: 160, table: true, tiles: jade, wood: sky.wood }),
  put('pavilion', 71, 40.4, { width: 160, table: true, tiles: jade, wood: sky.wood }),
  put('archway', 40, 62.6, { width: 420, tiles: jade }),
  put('archway', 40, 30, { width: 420, tiles: blue }),
  put('trigrams', 40, 46, { radius: 260 }),
  put('censer', 40, 46, {}, { size: 1.1 }),
  put('carpet', 40, 22, { length: 380, width: 130 }),
  // bridges over the void
  put('bridge', 16.6, 42.5, { length: 330, width: 190, rise: 20 }),
  put('bridge', 63.4, 42.5, { length: 330, width: 190, rise: 20 }),
  put('bridge', 40, 65.8, { length: 280, width: 260, rise: 16 }, { turn: 90 }),
  ...[35.6, 44.4].flatMap(x => [
    put('lion', x, 19.4, {}, { size: 1.05 }),
    put('planter', x, 23.6, { round: true, flowers: '#ffffff' }),
  ]),
  ...[31, 49].flatMap(x => [38.4, 53.6].map(y => put('banner', x, y, { color: '#3f6d94' }))),
  ...[35.4, 44.6].flatMap(x => [27, 34, 57.4, 61].map(y => put('lamp', x, y, { stone: true }))),
  ...[26, 54].flatMap(x => [39.4, 46.4].map(y => put('lamp', x, y, { stone: true }))),
  put('tea', 28.4, 51, { color: '#5a7c98' }, { size: 0.95 }),
  put('tea', 52, 51.4, { color: '#4d857c' }, { size: 0.95 }),
  ...[21.4, 28.4, 51.6, 58.4].map((x, i) =>
    put('planter', x, 39.2, { round: true, flowers: i % 2 ? '#f08aa8' : '#9fb4f4' }, { variant: i % 2 }),
  ),
  put('goods', 59.6, 47.4, {}),
  // the island of arrival
  put('trigrams', 40, 73, { radius: 120 }),
  ...[35.4, 44.6].flatMap(x => [
    put('lamp', x, 71.6, { stone: true }),
    put('planter', x, 74.8, { round: true, flowers: '#9fb4f4' }),
  ]),
  ...[32.4, 47.6].map((x, i) => put('broadTree', x, 73.4, { color: i ? 'plum' : 'white' }, { size: 0.66 })),
  ...toPoints([
    21, 50, 24.6, 55.6, 30, 60, 59, 50, 55.4, 55.6, 50, 60, 25.4, 23, 54.6, 23, 30.6, 10, 49.4, 10,
  ]).map(([x, y], i) =>
    put(
      'broadTree',
      x,
      y,
      { color: i % 3 === 1 ? 'plum' : 'white' },
      { size: 0.74 + (i % 3) * 0.06, variant: i % 3 },
    ),
  ),
  ...islands.flatMap(island => balustradeAround(island, gates, '#e6e3d8')),
]

const taken = union(rect(35, 18, 10, 50), crossing, terraces, around(things, 0.7))
/** All ground that is taken, or closer than `distance` to the edge of an island. */
const takenOrNearEdge = (distance: number): Shape => union(taken, outside(inset(land, distance)))
const trees = scatter(
  { seed: 8, shape: land, gap: 3.9, bounds: [2, 5, 78, 78], taken: takenOrNearEdge(1.35) },
  (x, y, random) => {
    const pose = { variant: Math.floor(random() * 3), size: 0.7 + random() * 0.2 }
    const roll = random()
    if (roll < 0.4) return put('broadTree', x, y, { color: 'white' }, pose)
    if (roll < 0.72) return put('broadTree', x, y, { color: 'plum' }, pose)
    return put('pine', x, y, {}, pose)
  },
)
const bushes = scatter(
  {
    seed: 9,
    shape: land,
    gap: 2.4,
    bounds: [2, 5, 78, 78],
    taken: union(takenOrNearEdge(1.3), around(trees, 0.7)),
  },
  (x, y, random) =>
    random() < 0.3
      ? put(
          'rock',
          x,
          y,
          { color: '#c9d0d4' },
          { variant: Math.floor(random() * 3), size: 0.4 + random() * 0.4 },
        )
      : put(
          'bush',
          x,
          y,
          random() < 0.5 ? { color: 'jade', flowers: '#ffffff' } : { color: 'fresh', flowers: '#f7a3bd' },
          { variant: Math.floor(random() * 3), size: 0.8 },
        ),
)

export const m201: MapPlan = {
  id: 'm201',
  res: '201',
  name: '九霄城',
  cols: 80,
  rows: 80,
  mood: 'sky',
  paving: [
    { style: 'slabs', shape: intersection(crossing, land) },
    { style: 'marble', shape: intersection(terraces, land) },
  ],
  // the void around the islands
  waters: [{ shape: outside(land), depth: 430, bank: 1.5 }],
  things: [...things, ...trees, ...bushes],
  areas: [{ id: 1, name: '九霄城', fight: false, shape: rect(0, 0, 80, 80) }],
}
