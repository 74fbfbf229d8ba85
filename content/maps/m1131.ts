// 镇妖塔: a floor of the tower in which demons are locked away. Eight chambers surround the great seal, all over a chasm.
// In cells: rect(left, top, width, height, corner radius), oval(x, y, half width, half height), put(kind, x, y,
// options, pose); lists of points go x, y, x, y, ...
import { randomPose } from './land'
import { around, type MapPlan, type Paving, put, scatter, type Thing } from './plan'
import { inset, outside, oval, rect, type Shape, toPoints, union } from './shapes'
import { CELL } from './Terrain'

/** A chamber by its upper left corner and its size; `cut` is how much is cut off its corners. */
type Room = readonly [left: number, top: number, width: number, height: number, cut: number]

const entrance: Room = [34, 73, 28, 15, 2]
const charmHall: Room = [8, 67, 22, 17, 4]
const forge: Room = [66, 67, 22, 17, 4]
const cells: Room = [5, 45, 22, 16, 0]
const bronzeHall: Room = [69, 45, 22, 16, 0]
const library: Room = [5, 24, 22, 14, 0]
const chains: Room = [69, 23, 22, 16, 6]
const belfry: Room = [7, 6, 21, 12, 4]
const stars: Room = [68, 6, 21, 12, 4]
const nave: Room = [33, 6, 30, 13, 0]
const heart: Room = [32, 32, 32, 27, 10]
/** The pillar that the chains of the great seal hang on. Nobody can get there. */
const keystone: Room = [43.5, 61.5, 9, 7, 2.6]

const shapeOf =
  ([left, top, width, height, cut]: Room): Shape =>
  (x, y) => {
    const dx = Math.abs(x - left - width / 2) - width / 2
    const dy = Math.abs(y - top - height / 2) - height / 2
    // the last one is the distance to the slanting edge of a corner
    return Math.max(dx, dy, (dx + dy + cut) * Math.SQRT1_2)
  }

/** The passages between the chambers. */
const ways = union(
  rect(29, 75.5, 6, 6),
  rect(61, 75.5, 6, 6),
  rect(13, 60, 6, 8),
  rect(77, 60, 6, 8),
  rect(13, 37, 6, 9),
  rect(77, 37, 6, 9),
  rect(14, 17, 6, 8),
  rect(77, 17, 6, 7),
  rect(27, 10, 7, 6),
  rect(62, 10, 7, 6),
  rect(26, 48.5, 7, 6),
  rect(63, 48.5, 7, 6),
  // the landing of the stairs
  rect(44.4, 1, 7.2, 6),
  // the way out
  rect(44.5, 87, 7, 30),
)

const floors: readonly (readonly [Room, Paving])[] = [
  [entrance, 'slabs'],
  [charmHall, 'bricks'],
  [forge, 'cobbles'],
  [cells, 'cobbles'],
  [bronzeHall, 'plaza'],
  [library, 'planked'],
  [chains, 'slabs'],
  [belfry, 'plaza'],
  [stars, 'slabs'],
  [nave, 'bricks'],
  [heart, 'plaza'],
  [keystone, 'slabs'],
]
const rooms = union(...floors.map(([room]) => shapeOf(room)))
const land = union(ways, rooms)
/** All ground that can be walked on, with the bridge from the nave to the great seal. */
const openGround = union(land, rect(45, 17, 6, 20))

/** A balustrade along the edges of a chamber, open at its doors. A `walled` chamber has a wall on its northern side. */
function balustrade([left, top, width, height, cut]: Room, { walled = false } = {}): Thing[] {
  const [right, bottom] = [left + width, top + height]
  // clockwise from the northern side, and back to its start
  const corners = [
    [left + cut, top],
    [right - cut, top],
    [right, top + cut],
    [right, bottom - cut],
    [right - cut, bottom],
    [left + cut, bottom],
    [left, bottom - cut],
    [left, top + cut],
    [left + cut, top],
  ] as const
  return corners.slice(1).flatMap(([toX, toY], side) => {
    const [fromX, fromY] = corners[side] ?? [toX, toY]
    const length = Math.hypot(toX - fromX, toY - fromY)
    if (length < 1 || (walled && side === 0)) return []
    const count = Math.max(1, Math.round(length / 1.5))
    // a step from the edge into the chamber, 0.42 cells long
    const [inX, inY] = [(-(toY - fromY) / length) * 0.42, ((toX - fromX) / length) * 0.42]
    return (
      Array.from({ length: count }, (_, i) => {
        const t = (i + 0.5) / count
        return [fromX + (toX - fromX) * t, fromY + (toY - fromY) * t] as const
      })
        // no balustrade where the ground goes on beyond the edge, as it does at doors
        .filter(([x, y]) => openGround(x - inX * 3, y - inY * 3) > 0.4)
        .map(([x, y]) =>
          put(
            'fence',
            x + inX,
            y + inY,
            { length: Math.round((length / count) * CELL), stone: true, color: '#a39a8e' },
            { turn: Math.round((Math.atan2(toY - fromY, toX - fromX) * 180) / Math.PI) },
          ),
        )
    )
  })
}

/** Walls on the northern side of a chamber, each from one column to another; `plain` ones have no windows. */
const wall = (y: number, ...parts: readonly (readonly [from: number, to: number, plain?: true])[]): Thing[] =>
  parts.map(([from, to, plain]) =>
    put('innerWall', (from + to) / 2, y + 0.4, { length: (to - from) * CELL, ...(plain && { plain }) }),
  )

/** A thing at each of the points. */
const putAt = (list: readonly number[], make: (x: number, y: number, i: number) => Thing): Thing[] =>
  toPoints(list).map(([x, y], i) => make(x, y, i))

const things: Thing[] = [
  ...[entrance, charmHall, forge, cells, bronzeHall, library, belfry, stars, nave].flatMap(room =>
    balustrade(room, { walled: true }),
  ),
  ...[chains, heart, keystone].flatMap(room => balustrade(room)),

  // the entrance, where the keeper of the tower lives
  ...wall(73, [36, 60]),
  put('bookshelf', 38.6, 74.6, {}),
  put('bookshelf', 57.4, 74.6, {}, { variant: 1 }),
  put('bell', 40, 80, {}, { size: 0.85 }),
  put('hearth', 56.4, 80, {}),
  put('goods', 59, 84.4, {}),
  put('censer', 48, 76.4, {}, { size: 0.9 }),
  put('archway', 48, 87.6, { width: 330, tiles: '#5a4a4a' }),
  ...putAt([36.4, 85, 42.6, 85.6, 53.4, 85.6, 36, 76.6, 60, 76.6], (x, y) => put('cresset', x, y, {})),

  // the hall of paper charms
  ...wall(67, [12, 13], [19, 26]),
  put('seal', 19, 76, { radius: 250, points: 5 }),
  ...putAt([11.6, 72.6, 26.4, 72.6, 11.6, 80.6, 26.4, 80.6], (x, y) => put('charms', x, y, { length: 170 })),
  put('censer', 22.6, 69.6, {}, { size: 0.75 }),
  ...putAt([10, 76.4, 28, 74], (x, y) => put('cresset', x, y, {})),

  // the forge, where seals are cast
  ...wall(67, [70, 77, true], [83, 84, true]),
  put('seal', 77, 76.4, { radius: 210, color: '#ff8a2c', points: 6 }),
  put('censer', 72.4, 70.4, {}, { size: 1.15 }),
  ...putAt([69, 73.4, 69.4, 80, 84.8, 80.6, 86, 73.4, 77, 82.6], (x, y) =>
    put('cresset', x, y, {}, { size: 1.25 }),
  ),
  put('goods', 84.6, 70, {}, { variant: 1 }),
  put('bell', 73, 81.8, {}, { size: 0.7 }),

  // the cells
  ...wall(45, [5, 13, true], [19, 27, true]),
  ...putAt([7.2, 47.4, 10.8, 47.4, 21.4, 47.4, 25, 47.4, 7.2, 58.4, 24.8, 58.4], (x, y, i) =>
    put('cage', x, y, { open: i % 3 === 1 }, { variant: i % 2 }),
  ),
  ...putAt([6.6, 53, 21.6, 59.4], (x, y) => put('cresset', x, y, { color: '#ff7a3c' })),

  // the hall of bronze guardians
  ...wall(45, [69, 77], [83, 91]),
  put('seal', 80, 53.6, { radius: 170, color: '#e8b04a', points: 4 }),
  ...putAt([71, 48, 74.6, 48, 85.4, 48, 89, 48, 71, 59, 74.6, 59, 85.4, 59, 89, 59], (x, y, i) =>
    put('guardian', x, y, { color: i === 5 ? '#5f7a66' : '#96783f' }, { size: 1.15 }),
  ),
  ...putAt([88.6, 53.4, 72, 56], (x, y) => put('cresset', x, y, {})),

  // the library
  ...wall(24, [5, 14], [20, 27]),
  ...putAt(
    [6.8, 25.6, 9.8, 25.6, 12.6, 25.6, 21.6, 25.6, 24.6, 25.6, 8, 30, 23.6, 30, 8, 34.4, 23.6, 34.4],
    (x, y, i) => put('bookshelf', x, y, { fallen: i > 6 }, { variant: i % 3 }),
  ),
  ...putAt([11, 32, 20, 33.6, 16, 27.6, 12, 36, 21, 28.4], (x, y, i) =>
    put('scrolls', x, y, {}, { variant: i % 3 }),
  ),
  ...putAt([6.2, 36.6, 25.8, 36.6], (x, y) => put('lamp', x, y, { stone: true })),

  // the chamber of chains
  put('seal', 80, 31, { radius: 230, color: '#8f6cf0', points: 7 }),
  ...putAt([74, 26.4, 86, 26.4, 72, 33.4, 88, 33.4], (x, y, i) =>
    put('chainedPillar', x, y, { free: i === 2 }, { variant: i % 2 }),
  ),
  ...putAt([76.4, 37, 84, 37, 80, 24.6], (x, y) => put('cresset', x, y, { color: '#a884ff' })),

  // the belfry
  ...wall(6, [11, 24, true]),
  put('bell', 17.4, 8.4, {}, { size: 1.35 }),
  ...putAt([11, 10.4, 24, 9.4], (x, y) => put('bell', x, y, {}, { size: 0.9 })),
  ...putAt([9.4, 15, 24.6, 16.4], (x, y) => put('cresset', x, y, {})),

  // the chamber of stars
  ...wall(6, [72, 85]),
  put('trigrams', 78.4, 12.6, { radius: 190 }),
  ...putAt([71.4, 9, 85.6, 9, 86.4, 15.4, 71, 15.8], (x, y, i) =>
    put('crystal', x, y, { color: '#6fc8f0' }, { variant: i % 3, size: 0.8 }),
  ),
  ...putAt([75.4, 7.9, 81.4, 7.9], (x, y) => put('stele', x, y, {}, { size: 1.1 })),

  // the nave, and the stairs to the next floor
  ...wall(6, [33, 44.6], [51.4, 63]),
  put('stairway', 48, 5.2, { width: 250 }),
  put('carpet', 48, 13, { length: 480, width: 170 }),
  // fires along the carpet, and pillars further out
  ...putAt([36, 9, 42, 9, 54, 9, 60, 9, 36, 16.6, 42, 16.6, 54, 16.6, 60, 16.6], (x, y, i) =>
    i % 4 === 1 || i % 4 === 2
      ? put('cresset', x, y, {})
      : put('chainedPillar', x, y, { height: 200 }, { size: 0.85 }),
  ),
  // the bridge to the great seal
  put('bridge', 48, 25.4, { length: 760, width: 330, rise: 26, wood: true }, { turn: 90 }),

  // the great seal
  put('seal', 48, 45.6, { radius: 520, points: 8 }),
  ...putAt([41.4, 34, 54.6, 34, 33.8, 41.6, 62.2, 41.6, 41.4, 57.2, 54.6, 57.2], (x, y, i) =>
    put('chainedPillar', x, y, { height: 260, free: i === 3 }, { size: 1.1, variant: i % 2 }),
  ),
  ...putAt([37, 37.6, 59, 37.6, 37, 54, 59, 54], (x, y) =>
    put('cresset', x, y, { color: '#ff6a34' }, { size: 1.2 }),
  ),
  put('chainedPillar', 48, 65, { height: 280 }, { size: 1.25 }),
  // heavy chains over the chasm, south and north of the seal
  put('chain', 48, 59, { length: 780, high: 190 }),
  put('chain', 36.8, 64.6, { length: 640, high: 170 }, { turn: -20 }),
  put('chain', 59.2, 64.6, { length: 640, high: 170 }, { turn: 20 }),
  put('chain', 30.6, 27, { length: 620, high: 170 }, { turn: 42 }),
  put('chain', 65.4, 27, { length: 620, high: 170 }, { turn: -42 }),
]

/** The seals in the floor, on which nothing may lie. */
const carved = things.flatMap(({ kind, x, y, options }) =>
  kind === 'seal' ? [oval(x, y, (options as { radius: number }).radius / CELL)] : [],
)
/** The carpet in the nave. */
const carpet = rect(46, 8, 4, 11)
const taken = union(ways, around(things, 0.6), carpet, ...carved)
/** Scrolls and stones on the floors. */
const litter = scatter(
  { seed: 7, shape: inset(rooms, 1.2), gap: 3.6, bounds: [3, 4, 93, 88], taken },
  (x, y, random) => {
    const roll = random()
    if (roll < 0.22) return put('scrolls', x, y, {}, { ...randomPose(random, 0.7), turn: random() * 90 })
    return put('rock', x, y, { color: '#8a8178' }, randomPose(random, 0.22, 0.22))
  },
)

export const m1131: MapPlan = {
  id: 'm1131',
  res: '1131',
  name: '镇妖塔',
  cols: 96,
  rows: 90,
  mood: 'tower',
  paving: [
    { style: 'slabs', shape: land },
    ...floors.map(([room, style]) => ({ style, shape: shapeOf(room) })),
  ],
  // the chasm
  waters: [{ shape: outside(land), depth: 430, walled: true }],
  things: [...things, ...litter],
  areas: [
    { id: 3, name: '镇妖塔', fight: true, shape: rect(0, 0, 96, 90) },
    { id: 2, name: '守塔人居', fight: false, shape: rect(34, 72, 28, 18) },
  ],
}
