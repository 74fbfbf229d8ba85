// 幽冥洞: four halls in the rock, lit by crystals. Each player gets a copy of this cave for himself.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose); lists of points go x, y, x, y, ...
import { around, type MapPlan, put, scatter, type Thing } from './plan'
import { difference, inset, oval, patch, rect, union, way } from './shapes'

const gate = patch([25, 60, 24, 54, 27, 50, 33, 50, 36, 54, 35, 60])
const middle = patch([20, 45, 22, 38, 30, 35.5, 38, 38, 40, 45, 30, 48])
const west = patch([9, 36, 10, 28, 17, 25, 24, 29, 23, 37, 16, 40])
const east = patch([37, 35, 37, 28, 43, 24, 51, 28, 51, 36, 44, 39])
const throne = patch([18, 20, 20, 10, 30, 6, 40, 10, 42, 20, 30, 24])
const ways = union(
  way([30, 51, 30, 46], 5),
  way([24, 42, 19, 36], 4.6),
  way([36, 42, 42, 35], 4.6),
  way([17, 28, 20, 22, 24, 18], 4.4),
  way([44, 27, 41, 22, 37, 18], 4.4),
)
/** All ground on which players walk. */
const open = union(gate, middle, west, east, throne, ways)
const pool = oval(30, 41.4, 3.4, 2.1)

const cyan = '#58d8e8'
const violet = '#b07cf0'
const green = '#62e8a8'

const things: Thing[] = [
  ...[26.2, 33.8].flatMap(x => [
    put('lamp', x, 52, { stone: true, color: green }),
    put('lamp', x, 21, { stone: true, color: green }),
  ]),
  ...[24, 36].flatMap(x => [
    put('lamp', x, 12.4, { stone: true, color: green }),
    put('lion', x, 16.4, {}, { size: 1.15 }),
  ]),
  put('crystal', 22.2, 40.4, { color: cyan }, { size: 1.1 }),
  put('crystal', 38, 39.6, { color: violet }, { size: 1.1, variant: 1 }),
  put('crystal', 27.4, 38.2, { color: cyan }, { variant: 2, size: 0.8 }),
  put('crystal', 12, 30.6, { color: violet }, { size: 1.25 }),
  put('crystal', 20.6, 29, { color: cyan }, { variant: 1, size: 0.9 }),
  put('crystal', 11.8, 36, { color: cyan }, { variant: 2 }),
  put('crystal', 49, 30, { color: cyan }, { size: 1.25 }),
  put('crystal', 40, 28.4, { color: violet }, { variant: 1, size: 0.9 }),
  put('crystal', 48.6, 35.6, { color: violet }, { variant: 2 }),
  put('crystal', 21.4, 12.6, { color: violet }, { size: 1.3, variant: 1 }),
  put('crystal', 38.6, 12.6, { color: violet }, { size: 1.3, variant: 2 }),
  put('crystal', 30, 8.8, { color: cyan }, { size: 1.6 }),
  put('crystal', 26, 56.6, { color: cyan }, { size: 0.8, variant: 1 }),
  put('stele', 26.4, 9.8, {}, { size: 1.1 }),
  put('stele', 33.6, 9.8, { broken: true }, { size: 1.1 }),
  put('censer', 43.6, 31, {}, { size: 0.8 }),
  put('stele', 16, 29.4, {}),
  put('lotus', 29.4, 41.2, {}, { size: 0.9 }),
]

const rocks = scatter(
  {
    seed: 4,
    shape: inset(open, 0.9),
    gap: 3.1,
    bounds: [6, 5, 54, 59],
    taken: union(ways, pool, oval(30, 15, 6.4, 5), around(things, 0.5)),
  },
  (x, y, random) => {
    const pose = { variant: Math.floor(random() * 3), size: 0.5 + random() * 0.5 }
    return random() < 0.55
      ? put('stalagmite', x, y, {}, { ...pose, size: 0.7 + random() * 0.6 })
      : put('rock', x, y, { color: '#77738a' }, pose)
  },
)
  // not in the middle of the halls
  .filter(({ x, y }) => open(x, y) > -2)

export const m3011: MapPlan = {
  id: 'm3011',
  res: '3011',
  name: '幽冥洞',
  cols: 60,
  rows: 60,
  mood: 'cave',
  path: ways,
  paving: [{ style: 'plaza', shape: oval(30, 15, 6, 4.6) }],
  waters: [{ shape: pool, depth: 46 }],
  heights: [{ shape: difference(rect(-20, -20, 100, 100), open), height: 125, edge: 0.8 }],
  things: [...things, ...rocks],
  areas: [
    { id: 1, name: '幽冥洞', fight: true, shape: rect(0, 0, 60, 60) },
    { id: 2, name: '洞口', fight: false, shape: rect(20, 51, 20, 9) },
  ],
}
