import { expect, test } from 'vitest'
import { DIR } from '../figures/CritterConst'
import { CritterUtils } from '../figures/CritterUtils'
import { AStar } from './AStar'

/** Finds a path on a map drawn in text: "#" is blocked, "A" the start, "B" the target. */
function walk(...lines: string[]) {
  const find = (mark: string): [number, number] => {
    const y = lines.findIndex(l => l.includes(mark))
    return [lines[y]?.indexOf(mark) ?? -1, y]
  }
  const blocks = (x: number, y: number) => lines[y]?.[x] === '#'
  const finder = new AStar()
  finder.resetMap({
    getCellCols: () => lines[0]?.length ?? 0,
    getCellRows: () => lines.length,
    getLogicBlock: blocks,
  })
  const start = find('A')
  const isFound = finder.findPath(...start, ...find('B'))
  const steps = finder.getStepList().reverse()
  const cell = { x: start[0], y: start[1] }
  for (const d of steps) {
    Object.assign(cell, CritterUtils.getOffsetPosByDir(cell, d))
    if (blocks(cell.x, cell.y)) throw new Error(`enters the block at ${cell.x}, ${cell.y}`)
  }
  return { found: isFound, steps, arrives: lines[cell.y]?.[cell.x] === 'B', finder }
}

test('finds the shortest way around obstacles', () => {
  const way = walk(
    '.......',
    '..###..', //
    'A...#.B',
    '..###..',
    '..#....',
  )
  expect(way).toMatchObject({ found: true, arrives: true })
  expect(way.steps).toHaveLength(6)
})

test('prefers long straight parts, which players can run', () => {
  const { steps } = walk('A.........', '..........', '..........', '.........B')
  const turns = steps.filter((d, i) => i > 0 && d !== steps[i - 1])
  expect(steps).toHaveLength(9)
  expect(turns).toHaveLength(1)
})

test.each([
  ['a closed wall', ['A.#..', '..#..', '..#.B']],
  ['a gap between two corners', ['A.#..', '.#...', '#...B']],
  ['a start off the map', ['....B']],
])('finds no way through %s', (_, lines) => {
  const { found, finder } = walk(...lines)
  expect(found).toBe(false)
  expect(finder.hasNextStep()).toBe(false)
})

test('returns the steps one by one', () => {
  const { finder } = walk('A.B', '...')
  expect(finder.getLeftStepNum()).toBe(2)
  expect(finder.getNextStep()).toBe(DIR.DIR_RIGHT)
  expect(finder.watchNextStep()).toBe(DIR.DIR_RIGHT)
  expect(finder.getLeftStepNum()).toBe(1)
  finder.clearPath()
  expect(finder.hasNextStep()).toBe(false)
  expect(finder.getNextStep()).toBe(-1)
  expect(finder.watchNextStep()).toBe(-1)
})

test('a path may begin on a blocked cell, but not end on one', () => {
  const finder = new AStar()
  finder.resetMap({ getCellCols: () => 3, getCellRows: () => 1, getLogicBlock: x => x === 0 })
  expect(finder.findPath(0, 0, 2, 0)).toBe(true)
  expect(finder.findPath(2, 0, 0, 0)).toBe(false)
  expect(finder.findPath(1, 0, 1, 0)).toBe(true)
  expect(finder.hasNextStep()).toBe(false)
})
