import { beforeEach, expect, test, vi } from 'vitest'
import { MoveMode } from '../../../protocol/frames'
import { pathRecord, placeRecord, stepRecord } from '../../../protocol/moves'
import type { Figure } from '../../needs/critterManager'
import { critterManager } from '../../needs/critterManager'
import { selfControl } from '../../needs/selfControl'
import { GameAPI } from '../GameAPI'
import { NetAPI } from './NetAPI'
import { lastWire, useFakeServer } from './net.fixture'

useFakeServer()

/** Writes down what it is told. */
function figureAt(x: number, y: number, type: number, told: unknown[][]): Figure {
  const known: Partial<Figure> = { type, logicX: x, logicY: y, getAttValue: att => (att === 9 ? x : y) }
  return new Proxy(known, {
    get: (target, name: keyof Figure) =>
      target[name] ?? ((...args: unknown[]) => void told.push([name, ...args])),
  }) as Figure
}

const PLAYER = 101
const MONSTER = 102
let told: unknown[][]

beforeEach(() => {
  told = []
  NetAPI.getInstance().connect('game:1')
  lastWire().accept()
})

const { walk, run, stop } = MoveMode
const ways = [
  { x: 5, y: 5 },
  { x: 8, y: 5 },
  { x: 8, y: 1 },
]
test.each([
  ['a step', 465, PLAYER, stepRecord('宝宝', 3, 6, 6, walk), [['notifyWalk', 3, 6, 6]]],
  ['a step along one axis', 465, PLAYER, stepRecord('宝宝', 2, 6, 5, walk), [['notifyWalk', 2, 6, 5]]],
  ['a step to where it stands', 465, PLAYER, stepRecord('宝宝', 2, 5, 5, walk), []],
  [
    'a run',
    451,
    PLAYER,
    stepRecord('宝宝', 1, -2, 300, run),
    [['removeAllActions'], ['notifyRun', 1, -2, 300]],
  ],
  ['a stop', 451, PLAYER, stepRecord('宝宝', 1, 5, 5, stop), [['removeAllActions'], ['doStand']]],
  ['the stop of a partner', 451, 104, stepRecord('宝宝', 1, 7, 5, stop), [['notifyStopMove', 7, 5]]],
  [
    'the way of a monster',
    451,
    MONSTER,
    pathRecord('宝宝', ways, { runs: true }),
    [['cancleMoving'], ['notifyStopMove', 5, 5], ['addWalkPath', 0, 3], ['addWalkPath', 0, 4], ['doRun']],
  ],
  ['a monster without a way', 451, MONSTER, pathRecord('宝宝', []), [['cancleMoving']]],
  ['a correction', 452, PLAYER, placeRecord('宝宝', 4, 9, 9), [['recorrectPos', 4, 9, 9]]],
])('%s', (_what, id, type, record, expected) => {
  vi.spyOn(critterManager, 'getCritter').mockImplementation(who =>
    who === '宝宝' ? figureAt(5, 5, type, told) : null,
  )
  lastWire().move(id, record)
  expect(told).toEqual(expected)
})

test('a figure that is not yet where its attributes say does not jump', () => {
  const late = figureAt(5, 5, PLAYER, told)
  vi.spyOn(critterManager, 'getCritter').mockReturnValue({ ...late, logicX: 4, getAttValue: () => 5 })
  lastWire().move(451, stepRecord('p', 1, 6, 6, walk))
  expect(told).toEqual([])
})

test('auto-fight starts anew from the corrected place', () => {
  Object.assign(GameAPI, { selfData: { id: 'me', isAutoFighting: true } })
  vi.spyOn(critterManager, 'getCritter').mockReturnValue(figureAt(5, 5, PLAYER, told))
  for (const name of ['stopMoveAndFight', 'clearTarget', 'startAutoFight'] as const)
    vi.spyOn(selfControl, name).mockImplementation(() => void told.push([name]))
  lastWire().move(452, placeRecord('me', 4, 9, 9))
  GameAPI.selfData = null
  expect(told.map(([name]) => name)).toEqual([
    'stopMoveAndFight',
    'clearTarget',
    'recorrectPos',
    'startAutoFight',
  ])
})
