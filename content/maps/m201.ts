// 九霄城: white terraces on islands over the clouds, where players of all servers meet.
import { around, type MapPlan, put, strew, type Thing } from './plan'
import { any, less, outside, oval, rect } from './shapes'

const jade = '#3f8f86'
const blue = '#4f7fa6'
const white = '#f1ece0'

const main = oval(40, 46, 23, 18)
const temple = any(oval(40, 18, 17, 12), rect(33, 24, 14, 8))
const west = oval(9, 42, 7, 6.5)
const east = oval(71, 42, 7, 6.5)
const south = oval(40, 73, 9, 5.5)
const land = any(main, temple, west, east, south)

const terrace = any(oval(40, 46, 15, 11), rect(36, 20, 8, 46))
const crossing = rect(14, 40, 52, 5)

const things: Thing[] = [
  put('house', 40, 12.5, {
    width: 620,
    depth: 300,
    wall: 235,
    floors: 2,
    grand: true,
    plinth: 34,
    tiles: jade,
    color: white,
  }),
  put('house', 22.5, 35, { width: 330, depth: 220, tiles: blue, color: white, sign: '#3f8f86' }),
  put('house', 57.5, 35, { width: 330, depth: 220, tiles: blue, color: white, sign: '#b23a2c' }),
  put('pavilion', 26, 20, { width: 150, tall: true, tiles: blue }),
  put('pavilion', 54, 20, { width: 150, tall: true, tiles: blue }),
  put('pavilion', 9, 40.6, { width: 170, table: true, tiles: jade }),
  put('pavilion', 71, 40.6, { width: 170, table: true, tiles: jade }),
  put('archway', 40, 63.4, { width: 420, tiles: jade }),
  put('archway', 40, 28, { width: 420, tiles: blue }),
  put('censer', 40, 45, {}, { size: 1.2 }),
  // bridges over the void
  put('bridge', 16.6, 42.5, { length: 330, width: 190, rise: 20 }),
  put('bridge', 63.4, 42.5, { length: 330, width: 190, rise: 20 }),
  put('bridge', 40, 66.2, { length: 300, width: 260, rise: 16 }, { turn: 90 }),
  ...[33, 47].flatMap(x => [
    put('lion', x, 20.6, {}, { size: 1.1 }),
    put('banner', x, 38, { color: '#2f6f9a' }),
    put('banner', x, 54, { color: '#2f6f9a' }),
  ]),
  ...[35, 45].flatMap(x => [24, 32, 58, 62].map(y => put('lamp', x, y, { stone: true }))),
  ...[28, 52].flatMap(x => [42, 49].map(y => put('lamp', x, y, { stone: true }))),
  put('well', 27, 55, {}),
  put('goods', 51.6, 38, {}),
]

const taken = any(terrace, crossing, around(things, 0.8))
const trees = strew(
  8,
  land,
  4.6,
  [2, 5, 78, 78],
  any(taken, (x, y) => -land(x, y) - 1.6),
  (x, y, r) => {
    const pose = { variant: Math.floor(r() * 3), size: 0.72 + r() * 0.22 }
    const k = r()
    if (k < 0.34) return put('broadTree', x, y, { color: 'white' }, pose)
    if (k < 0.62) return put('broadTree', x, y, { color: 'plum' }, pose)
    if (k < 0.82) return put('pine', x, y, { color: 'jade' }, pose)
    return put('broadTree', x, y, { color: 'jade' }, pose)
  },
)
const bushes = strew(
  9,
  land,
  2.5,
  [2, 5, 78, 78],
  any(taken, around(trees, 0.7), (x, y) => -land(x, y) - 0.9),
  (x, y, r) =>
    r() < 0.3
      ? put('rock', x, y, { color: '#c9d0d4' }, { variant: Math.floor(r() * 3), size: 0.5 + r() * 0.4 })
      : put(
          'bush',
          x,
          y,
          r() < 0.5 ? { color: 'jade', flowers: '#ffffff' } : { color: 'fresh', flowers: '#f7a3bd' },
          { variant: Math.floor(r() * 3), size: 0.8 },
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
    { style: 'slabs', shape: less(crossing, rect(14, 30, 5, 30), rect(61, 30, 5, 30)) },
    { style: 'marble', shape: less(terrace, rect(30, 63.6, 20, 20)) },
  ],
  waters: [{ shape: outside(land), depth: 430, walled: true }],
  things: [...things, ...trees, ...bushes],
  areas: [{ id: 1, name: '九霄城', fight: false, shape: rect(0, 0, 80, 80) }],
}
