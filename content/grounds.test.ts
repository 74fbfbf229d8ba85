import { expect, test } from 'vitest'
import { AStar } from '../src/world/map/AStar'
import { MapGrid } from '../src/world/map/MapGrid'
import { all, grounds } from './grounds'
import { fileOf } from './maps/file'
import { plans } from './maps/plans'
import { row, table } from './tables'

test('every ten levels have a ground of their own, with somebody new and a boss', () => {
  expect(all.map(({ from }) => from)).toEqual(Array.from({ length: 25 }, (_, i) => i * 10 + 1))
  const names = all.flatMap(({ monsters, boss }) => [...monsters.map(({ name }) => name), boss.name])
  expect(names.filter((name, i) => names.indexOf(name) !== i)).toEqual([])
  expect(new Set(all.map(({ map }) => map)).size).toBe(25)
})

test.each(grounds.map(ground => [ground.name, ground] as const))(
  '%s: one can walk to all that matters',
  (_, { map, places }) => {
    const plan = plans.find(({ res }) => res === places.res)
    if (!plan) throw new Error(`no plan draws ${places.res}`)
    const grid = new MapGrid()
    grid.decodeData(fileOf(plan))
    const finder = new AStar()
    finder.resetMap(grid)
    const reaches = ([x, y]: readonly number[], near = 0): boolean => {
      for (let dy = -near; dy <= near; dy++)
        for (let dx = -near; dx <= near; dx++)
          if (finder.findPath(...places.enter, (x ?? 0) + dx, (y ?? 0) + dy)) return true
      return false
    }
    const lost = [
      ...places.gates.filter(gate => !reaches(gate)),
      ...places.hunts.filter(hunt => !reaches(hunt, 1)),
      ...[...places.camp, places.boss].filter(place => !reaches(place, 1)),
    ]
    expect(lost).toEqual([])
    // who comes through a gate may not stand on one
    const gates = table('MapTransferCfg').filter(({ mapId }) => mapId === map)
    expect(
      gates.filter(
        ({ currX, currY }) =>
          Math.max(Math.abs(currX - places.enter[0]), Math.abs(currY - places.enter[1])) < 2,
      ),
    ).toEqual([])
    expect(row('MapCfg', map)?.hangupPoints).toHaveLength(places.hunts.length)
  },
)
