// 论剑台: a round stage over the clouds for duels of two sides, each with a terrace to wait on until the gates open.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose); lists of points go x, y, x, y, ...
import { randomPose } from './land'
import { around, type MapPlan, put, scatter } from './plan'
import { difference, inset, intersection, outside, oval, rect, toPoints, union } from './shapes'

const cols = 70
const rows = 52
const [middleX, middleY] = [35, 28]
/** The column that mirrors this one on the other half of the map. */
const mirror = (x: number): number => cols - x
/** A rectangle on the western half of the map, and its mirror image on the eastern one. */
const rectOnBothSides = (left: number, top: number, width: number, height: number, round = 0) =>
  union(rect(left, top, width, height, round), rect(mirror(left + width), top, width, height, round))

const stage = oval(middleX, middleY, 20, 15)
const terraces = rectOnBothSides(2, 20.5, 11, 15, 3)
/** The ground that joins the terraces and the stage. */
const necks = rectOnBothSides(11, 23.5, 8, 9)
/** The stand of the elders, which players can only look at. */
const stand = rect(22, 3.4, 26, 7.6, 2.4)
const ground = union(stage, terraces, necks)

const red = '#a3352a'
const blue = '#2f5f96'
/** A place on both halves, with the colour of each side. */
const onBothSides = (x: number, y: number) => [[x, y, red] as const, [mirror(x), y, blue] as const]

const things = [
  put('seal', middleX, middleY, { radius: 430, color: '#e8b04a', points: 8 }),
  // columns for a moment's cover
  ...toPoints([26, 21.6, 44, 21.6, 26, 35.4, 44, 35.4]).map(([x, y], i) =>
    put('jadeColumn', x, y, { broken: i > 1 }, { variant: i % 3 }),
  ),
  // the gates
  ...[24.2, 31.8].flatMap(row =>
    onBothSides(14.5, row).map(([x, y, color]) => put('standard', x, y, { color }, { size: 1.15 })),
  ),
  // the terraces
  ...onBothSides(7.5, 22).map(([x, y, color]) => put('marquee', x, y, { color: '#efe6d0', trim: color })),
  ...onBothSides(3.6, 26).map(([x, y]) => put('rack', x, y, {})),
  ...onBothSides(4, 33.4).map(([x, y]) => put('drum', x, y, {}, { size: 1.1 })),
  ...onBothSides(11.4, 34.4).map(([x, y]) => put('brazier', x, y, {}, { size: 1.2 })),
  // the elders
  put('pavilion', middleX, 6.6, { width: 200, table: true, tiles: '#4d857c', wood: '#6288a4' }),
  ...toPoints([25, 8, 29, 9, 41, 9, 45, 8]).map(([x, y], i) =>
    put('standard', x, y, { color: i < 2 ? red : blue }),
  ),
  ...toPoints([27, 6, 43, 6]).map(([x, y]) => put('drum', x, y, {}, { size: 1.3 })),
  // small rocks that float around the stage
  ...toPoints([12, 8, 58, 10, 8, 46, 62, 45, 20, 48.6, 51, 49, 35, 49.4]).map(([x, y], i) =>
    put('islet', x, y, {}, { variant: i % 3, size: 0.7 + (i % 4) * 0.2 }),
  ),
]

const litter = scatter(
  {
    seed: 11,
    shape: difference(inset(union(ground, stand), 0.7), oval(middleX, middleY, 17, 12.4)),
    gap: 3,
    bounds: [1, 2, cols - 1, rows - 1],
    taken: union(around(things, 0.5), necks),
  },
  (x, y, random) => put('rock', x, y, { color: '#c9d0d4' }, randomPose(random, 0.22, 0.16)),
)

export const m2601: MapPlan = {
  id: 'm2601',
  res: '2601',
  name: '论剑台',
  cols,
  rows,
  mood: 'sky',
  paving: [
    { style: 'slabs', shape: union(ground, stand) },
    { style: 'marble', shape: intersection(oval(middleX, middleY, 18.6, 13.6), ground) },
    { style: 'plaza', shape: oval(middleX, middleY, 9.6, 7) },
    { style: 'bricks', shape: rectOnBothSides(3.6, 22, 8, 12, 2) },
  ],
  waters: [{ shape: outside(union(ground, stand)), depth: 430, bank: 0.6 }],
  things: [...things, ...litter],
  areas: [
    { id: 3, name: '论剑台', fight: true, shape: rect(0, 0, cols, rows) },
    // closed until the fight begins
    { id: 1, name: '台门', fight: true, shape: rectOnBothSides(13.5, 20, 2, 16) },
  ],
}
