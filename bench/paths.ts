// Compares the speed of the game's path finding with that of the library easystarjs.
import { createRequire } from 'node:module'
import { AStar, type Grid } from '../src/world/map/AStar'

interface EasyStar {
  setGrid(grid: number[][]): void
  setAcceptableTiles(tiles: number[]): void
  enableDiagonals(): void
  enableSync(): void
  findPath(x0: number, y0: number, x1: number, y1: number, done: (path: unknown[] | null) => void): void
  calculate(): void
}

const SIZE = 1000

/** A map with random obstacles and long walls with gaps. It is the same in every run. */
function ground(): Uint8Array {
  const cells = new Uint8Array(SIZE * SIZE)
  let seed = 7
  const random = (n: number) => (seed = (seed * 48271) % 0x7fffffff) % n
  const block = (x0: number, y0: number, w: number, h: number) => {
    for (let y = y0; y < Math.min(y0 + h, SIZE); y++)
      cells.fill(1, y * SIZE + x0, y * SIZE + Math.min(x0 + w, SIZE))
  }
  for (let i = 0; i < 4000; i++) block(random(SIZE), random(SIZE), 2 + random(9), 2 + random(9))
  for (let y = 100; y < SIZE; y += 200) block(y % 400 === 100 ? 0 : 200, y, SIZE - 200, 3)
  // two corners stay free, since paths begin and end there
  for (const corner of [0, SIZE - 12])
    for (let y = 0; y < 12; y++)
      cells.fill(0, (corner + y) * SIZE + corner, (corner + y) * SIZE + corner + 12)
  return cells
}

/** The processor time of work in ms, the minimum of several runs. */
function time(work: () => void): number {
  const runs = Array.from({ length: 4 }, () => {
    const from = process.cpuUsage()
    work()
    const { user, system } = process.cpuUsage(from)
    return (user + system) / 1000
  })
  return Math.min(...runs)
}

/** Pairs of free cells, some screens apart or at opposite corners of the map: x and y of the start, then of the end. */
const ways: readonly [number, number, number, number][] = [
  [5, 5, SIZE - 6, SIZE - 6],
  [5, 5, 160, 80],
  [300, 500, 420, 560],
  [900, 640, 500, 660],
  [700, 120, 640, 180],
  [SIZE - 6, SIZE - 6, 700, 900],
]

export default function paths() {
  const cells = ground()
  const grid: Grid = {
    getCellCols: () => SIZE,
    getCellRows: () => SIZE,
    getLogicBlock: (x, y) => cells[y * SIZE + x] === 1,
  }
  const ours = new AStar()
  ours.resetMap(grid)

  const require = createRequire(import.meta.url)
  const theirs = new (require('easystarjs') as { js: new () => EasyStar }).js()
  theirs.setGrid(Array.from({ length: SIZE }, (_, y) => Array.from(cells.subarray(y * SIZE, (y + 1) * SIZE))))
  theirs.setAcceptableTiles([0])
  theirs.enableDiagonals()
  theirs.enableSync()

  const found = { ours: 0, theirs: 0 }
  const measured = time(() => {
    for (const way of ways) if (ours.findPath(...way)) found.ours++
  })
  const compared = time(() => {
    for (const way of ways) theirs.findPath(...way, path => path && found.theirs++)
    theirs.calculate()
  })
  if (found.ours !== found.theirs || !found.ours) throw new Error(`found ${JSON.stringify(found)}`)
  return [
    {
      name: `${ways.length} paths over a grid of 1000 x 1000`,
      measured: `${measured.toFixed(1)} ms`,
      compared: `easystarjs ${compared.toFixed(1)} ms`,
      limit: 'faster',
      within: measured < compared,
    },
  ]
}
