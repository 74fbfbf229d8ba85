import { createRequire } from 'node:module'
import { AStar, type Grid } from '../src/world/AStar'

interface EasyStar {
  setGrid(grid: number[][]): void
  setAcceptableTiles(tiles: number[]): void
  enableDiagonals(): void
  enableSync(): void
  findPath(x0: number, y0: number, x1: number, y1: number, done: (path: unknown[] | null) => void): void
  calculate(): void
}

const SIZE = 1000

/** Fields with groves and walls that have gaps; the same for every run. */
function ground(): Uint8Array {
  const cells = new Uint8Array(SIZE * SIZE)
  let seed = 7
  const random = (n: number) => (seed = (seed * 48271) % 0x7fffffff) % n
  const block = (x0: number, y0: number, w: number, h: number) => {
    for (let y = y0; y < Math.min(y0 + h, SIZE); y++) cells.fill(1, y * SIZE + x0, y * SIZE + Math.min(x0 + w, SIZE))
  }
  for (let i = 0; i < 4000; i++) block(random(SIZE), random(SIZE), 2 + random(9), 2 + random(9))
  for (let y = 100; y < SIZE; y += 200) block(y % 400 === 100 ? 0 : 200, y, SIZE - 200, 3)
  for (const corner of [0, SIZE - 12]) for (let y = 0; y < 12; y++) cells.fill(0, (corner + y) * SIZE + corner, (corner + y) * SIZE + corner + 12)
  return cells
}

/** The middle of several runs, after one to warm up. */
function time(work: () => void): number {
  work()
  const times = Array.from({ length: 5 }, () => {
    const from = performance.now()
    work()
    return performance.now() - from
  })
  return times.sort((a, b) => a - b)[2] as number
}

export default async function paths() {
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

  const row = (name: string, ...way: [number, number, number, number]) => {
    const found: boolean[] = []
    const measured = time(() => void (found[0] = ours.findPath(...way)))
    const compared = time(() => {
      theirs.findPath(...way, path => void (found[1] = path !== null))
      theirs.calculate()
    })
    if (!found[0] || !found[1]) throw new Error(`${name}: no way was found`)
    return {
      name: `path over 1000 x 1000 cells, ${name}`,
      measured: `${measured.toFixed(2)} ms`,
      compared: `easystarjs ${compared.toFixed(2)} ms`,
      limit: 'faster',
      within: measured < compared,
    }
  }
  const free = (x: number, y: number) => (cells[y * SIZE + x] ? free(x + 1, y) : x)
  return [
    row('across the map', 5, 5, SIZE - 6, SIZE - 6),
    row('a few screens away', 5, 5, free(160, 80), 80),
  ]
}
