// 玉京: the palace over the clouds in the pictures of the login screens. It is no map of the game.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose); lists of points go x, y, x, y, ...
import { balustradeAround } from '../maps/islands'
import { around, type MapPlan, put, scatter, type Thing } from '../maps/plan'
import { inset, intersection, outside, oval, rect, type Shape, union } from '../maps/shapes'

const gold = '#c9892f'
const jade = '#3f7f74'
/** The colours of walls and woodwork. */
const red = { color: '#f1e6d2', wood: '#8c2f22' }

// The right of the picture stays empty for the game's name.
const palace = [29, 20.5, 24, 15] as const
const court = [29, 46, 19, 13.4] as const
const east = [57.5, 35.5, 7.4, 6.2] as const
const west = [4, 43, 6.6, 5.8] as const
const far = [57, 7.5, 5.4, 4.4] as const
const south = [54, 60.5, 6, 4.4] as const
const islands = [palace, court, east, west, far, south]
/** The ground that joins the palace and the court. */
const neck = rect(20, 28, 18, 12)
const land = union(neck, ...islands.map(([x, y, rx, ry]) => oval(x, y, rx, ry)))

const terraces: Shape = union(
  oval(29, 22, 16, 9.6),
  oval(29, 46, 12.6, 8.4),
  rect(24.4, 18, 9.2, 34),
  oval(57.5, 35.5, 4.6, 3.8),
  oval(4, 43, 4, 3.4),
  oval(57, 7.5, 3.2, 2.6),
  oval(54, 60.5, 3.6, 2.6),
  rect(40, 33.4, 16, 2.8),
  rect(4, 41.8, 14, 2.8),
)

/** The openings of the balustrades. */
const gates = union(neck, rect(40, 31.6, 15, 6), rect(7, 40, 8, 6))

/** A tree in blossom. */
const blossom = (x: number, y: number, size: number, color: 'plum' | 'white' = 'plum', variant = 0): Thing =>
  put('broadTree', x, y, { color }, { size, variant })

const things: Thing[] = [
  put('house', 29, 13.5, {
    width: 780,
    depth: 330,
    wall: 250,
    floors: 2,
    grand: true,
    plinth: 44,
    tiles: gold,
    ...red,
  }),
  put('pagoda', 13.4, 20, { width: 170, floors: 4, tiles: jade, ...red }),
  put('pagoda', 44.6, 20, { width: 170, floors: 4, tiles: jade, ...red }),
  put('pavilion', 57.5, 34, { width: 170, table: true, tiles: jade, wood: red.wood }),
  put('pavilion', 4, 41.6, { width: 165, table: true, tiles: gold, wood: red.wood }),
  put('pagoda', 57, 7.6, { width: 120, floors: 3, tiles: gold, ...red }),
  put('pavilion', 54, 59.4, { width: 140, tiles: jade, wood: red.wood }),
  put('archway', 29, 34, { width: 460, tiles: gold }),
  put('trigrams', 29, 46, { radius: 250 }),
  put('censer', 29, 46, {}, { size: 1.15 }),
  put('carpet', 29, 25, { length: 420, width: 140 }),
  put('bridge', 47, 34.8, { length: 470, width: 150, rise: 24 }),
  put('bridge', 10.4, 43.2, { length: 200, width: 150, rise: 14 }),
  ...[24, 34].flatMap(x => [
    put('lion', x, 22.4, {}, { size: 1.1 }),
    put('planter', x, 27.4, { round: true, flowers: '#f7a3bd' }),
  ]),
  ...[19.5, 38.5].flatMap(x => [42, 50].map(y => put('banner', x, y, { color: '#a8402f' }))),
  ...[24.6, 33.4].flatMap(x => [31, 38, 53].map(y => put('lamp', x, y, { stone: true }))),
  blossom(9.2, 15.6, 1.15),
  blossom(8, 22.4, 1, 'white', 1),
  blossom(11, 27.6, 1.25, 'plum', 2),
  blossom(17, 31.4, 0.95, 'white'),
  blossom(49, 16, 1.1, 'white', 2),
  blossom(50.4, 22, 1.15, 'plum', 1),
  blossom(47, 28, 1.2),
  blossom(40.6, 31.6, 0.95, 'white', 1),
  blossom(18.6, 9.6, 1.05, 'plum', 1),
  blossom(39.6, 9.4, 1.05),
  blossom(13.2, 48.4, 1.2, 'plum', 1),
  blossom(16, 53.4, 0.95, 'white', 2),
  blossom(44.8, 49, 1.2, 'plum', 2),
  blossom(41.4, 54.4, 1, 'white'),
  blossom(22, 57.4, 0.9),
  blossom(36.6, 57.6, 0.95, 'plum', 1),
  blossom(62.4, 36.8, 0.9, 'plum', 2),
  blossom(-0.4, 44.6, 0.9),
  blossom(58.4, 60.6, 0.8, 'white', 1),
  put('pine', 15.6, 12.2, {}, { size: 0.9 }),
  put('pine', 42.6, 12.6, {}, { size: 0.95, variant: 1 }),
  put('pine', 60.6, 8.4, {}, { size: 0.7, variant: 2 }),
  put('pine', 43.6, 40.6, {}, { size: 0.8, variant: 1 }),
  ...islands.flatMap(island => balustradeAround(island, gates, '#f0ece0')),
]

// nothing grows within a cell of the edge of an island
const taken = union(outside(inset(land, 1)), terraces, neck, around(things, 0.6))
const bushes = scatter({ seed: 9, shape: land, gap: 2, bounds: [0, 0, 84, 66], taken }, (x, y, random) =>
  random() < 0.25
    ? put(
        'rock',
        x,
        y,
        { color: '#c9d0d4' },
        { variant: Math.floor(random() * 3), size: 0.4 + random() * 0.5 },
      )
    : put(
        'bush',
        x,
        y,
        { color: 'fresh', flowers: random() < 0.5 ? '#ffffff' : '#f7a3bd' },
        { variant: 1, size: 0.8 },
      ),
)

export const vista: MapPlan = {
  id: 'vista',
  res: 'vista',
  name: '玉京',
  cols: 84,
  rows: 66,
  mood: 'sky',
  paving: [{ style: 'marble', shape: intersection(terraces, land) }],
  waters: [{ shape: outside(land), depth: 430, bank: 1.5 }],
  things: [...things, ...bushes],
  areas: [],
}
