// 论剑台: a round stage over the clouds. Two sides wait on terraces of their own until their gates open.
import { pose } from './land'
import { around, type MapPlan, put, strew } from './plan'
import { any, less, outside, oval, pairs, rect } from './shapes'

const cols = 70
const rows = 52
const [middleX, middleY] = [35, 28]
/** The same on the other side. */
const mirror = (x: number): number => cols - x

const stage = oval(middleX, middleY, 20, 15)
const terrace = (left: number) => rect(left, 20.5, 11, 15, 3)
const neck = (left: number) => rect(left, 23.5, 8, 9)
const terraces = any(terrace(2), terrace(mirror(13)))
/** Where the elders sit: one sees it, but nobody gets there. */
const stand = rect(22, 3.4, 26, 7.6, 2.4)
const ground = any(stage, terraces, neck(11), neck(mirror(19)))

const red = '#a3352a'
const blue = '#2f5f96'
const onBoth = (x: number, y: number) => [[x, y, red] as const, [mirror(x), y, blue] as const]

const things = [
  put('seal', middleX, middleY, { radius: 430, color: '#e8b04a', points: 8 }),
  // to step behind, but not to hide for long
  ...pairs([26, 21.6, 44, 21.6, 26, 35.4, 44, 35.4]).map(([x, y], i) =>
    put('jadeColumn', x, y, { broken: i > 1 }, { variant: i % 3 }),
  ),
  // the gates
  ...[24.2, 31.8].flatMap(y =>
    onBoth(14.5, y).map(([x, y, color]) => put('standard', x, y, { color }, { size: 1.15 })),
  ),
  // the terraces
  ...onBoth(7.5, 22).map(([x, y, color]) => put('marquee', x, y, { color: '#efe6d0', trim: color })),
  ...onBoth(3.6, 26).map(([x, y]) => put('rack', x, y, {})),
  ...onBoth(4, 33.4).map(([x, y]) => put('drum', x, y, {}, { size: 1.1 })),
  ...onBoth(11.4, 34.4).map(([x, y]) => put('brazier', x, y, {}, { size: 1.2 })),
  // the elders
  put('pavilion', middleX, 6.6, { width: 200, table: true, tiles: '#4d857c', wood: '#6288a4' }),
  ...pairs([25, 8, 29, 9, 41, 9, 45, 8]).map(([x, y], i) =>
    put('standard', x, y, { color: i < 2 ? red : blue }),
  ),
  ...pairs([27, 6, 43, 6]).map(([x, y]) => put('drum', x, y, {}, { size: 1.3 })),
  // what floats by
  ...pairs([12, 8, 58, 10, 8, 46, 62, 45, 20, 48.6, 51, 49, 35, 49.4]).map(([x, y], i) =>
    put('islet', x, y, {}, { variant: i % 3, size: 0.7 + (i % 4) * 0.2 }),
  ),
]

const litter = strew(
  11,
  less((x, y) => any(ground, stand)(x, y) + 0.7, oval(middleX, middleY, 17, 12.4)),
  3,
  [1, 2, cols - 1, rows - 1],
  any(around(things, 0.5), neck(11), neck(mirror(19))),
  (x, y, random) => put('rock', x, y, { color: '#c9d0d4' }, pose(random, 0.22, 0.16)),
)

export const m2601: MapPlan = {
  id: 'm2601',
  res: '2601',
  name: '论剑台',
  cols,
  rows,
  mood: 'sky',
  paving: [
    { style: 'slabs', shape: any(ground, stand) },
    { style: 'marble', shape: less(oval(middleX, middleY, 18.6, 13.6), outside(ground)) },
    { style: 'plaza', shape: oval(middleX, middleY, 9.6, 7) },
    { style: 'bricks', shape: any(rect(3.6, 22, 8, 12, 2), rect(mirror(11.6), 22, 8, 12, 2)) },
  ],
  waters: [{ shape: outside(any(ground, stand)), depth: 430, bank: 0.6 }],
  things: [...things, ...litter],
  areas: [
    { id: 3, name: '论剑台', fight: true, shape: rect(0, 0, cols, rows) },
    // closed until the fight begins
    { id: 1, name: '台门', fight: true, shape: any(rect(13.5, 20, 2, 16), rect(mirror(15.5), 20, 2, 16)) },
  ],
}
