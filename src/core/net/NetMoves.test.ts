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

/** Makes a figure that records all calls. */
function figureAt(x: number, y: number, type: number, calls: unknown[][]): Figure {
  const known: Partial<Figure> = { type, logicX: x, logicY: y, getAttValue: att => (att === 9 ? x : y) }
  return new Proxy(known, {
    get: (target, name: keyof Figure) =>
      target[name] ?? ((...args: unknown[]) => void calls.push([name, ...args])),
  }) as Figure
}

const PLAYER = 101
const MONSTER = 102
const PARTNER = 104
let calls: unknown[][]

beforeEach(() => {
  calls = []
  NetAPI.getInstance().connect('game:1')
  lastWire().accept()
})

const { walk, run, stop } = MoveMode
const path = [
  { x: 5, y: 5 },
  { x: 8, y: 5 },
  { x: 8, y: 1 },
]
// The figure stands at 5, 5. The numbers of a record are a direction and a cell (x, y).
// Columns: what is sent, the message's id, the figure's type, the record, and the calls that follow.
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
  ['the stop of a partner', 451, PARTNER, stepRecord('宝宝', 1, 7, 5, stop), [['notifyStopMove', 7, 5]]],
  [
    'the path of a monster',
    451,
    MONSTER,
    pathRecord('宝宝', path, { runs: true }),
    [['cancleMoving'], ['notifyStopMove', 5, 5], ['addWalkPath', 0, 3], ['addWalkPath', 0, 4], ['doRun']],
  ],
  ['a monster without a path', 451, MONSTER, pathRecord('宝宝', []), [['cancleMoving']]],
  ['a correction', 452, PLAYER, placeRecord('宝宝', 4, 9, 9), [['recorrectPos', 4, 9, 9]]],
])('applies %s', (_what, id, type, record, expected) => {
  vi.spyOn(critterManager, 'getCritter').mockImplementation(figureId =>
    figureId === '宝宝' ? figureAt(5, 5, type, calls) : null,
  )
  lastWire().move(id, record)
  expect(calls).toEqual(expected)
})

test("doesn't move a figure that hasn't reached its last position yet", () => {
  const late = figureAt(5, 5, PLAYER, calls)
  vi.spyOn(critterManager, 'getCritter').mockReturnValue({ ...late, logicX: 4, getAttValue: () => 5 })
  lastWire().move(451, stepRecord('p', 1, 6, 6, walk))
  expect(calls).toEqual([])
})

test('restarts automatic fighting from the corrected position', () => {
  Object.assign(GameAPI, { selfData: { id: 'me', isAutoFighting: true } })
  vi.spyOn(critterManager, 'getCritter').mockReturnValue(figureAt(5, 5, PLAYER, calls))
  for (const name of ['stopMoveAndFight', 'clearTarget', 'startAutoFight'] as const)
    vi.spyOn(selfControl, name).mockImplementation(() => void calls.push([name]))
  lastWire().move(452, placeRecord('me', 4, 9, 9))
  GameAPI.selfData = null
  expect(calls.map(([name]) => name)).toEqual([
    'stopMoveAndFight',
    'clearTarget',
    'recorrectPos',
    'startAutoFight',
  ])
})
