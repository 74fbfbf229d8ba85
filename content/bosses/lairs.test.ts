import { expect, test } from 'vitest'
import { table } from '../tables'
import { spawnPointOf, wanderers } from './lairs'

test('no task leads players to a place where a wandering boss appears', () => {
  const lairs = wanderers.map(wanderer => [wanderer.ground.map, ...spawnPointOf(wanderer)].join())
  const goals = table('TaskCfg').flatMap(({ docmd }) => {
    const [command, way] = docmd ?? []
    return command === 'travel' && Array.isArray(way) ? [way.slice(1, 4).join()] : []
  })
  expect(goals).toContain('m1031,80,18')
  expect(goals.filter(goal => lairs.includes(goal))).toEqual([])
})
