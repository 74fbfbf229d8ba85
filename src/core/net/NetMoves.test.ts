import { beforeEach, expect, test, vi } from 'vitest'
import { MoveMode } from '../../../protocol/frames'
import { ProtoId } from '../../../protocol/ids'
import { pathRecord, placeRecord, stepRecord } from '../../../protocol/moves'
import { ATT } from '../../config/ATT'
import type { Figure } from '../../needs/critterManager'
import { critterManager } from '../../needs/critterManager'
import { selfControl } from '../../needs/selfControl'
import { GameAPI } from '../GameAPI'
import { NetAPI } from './NetAPI'
import { lastWire, useFakeServer } from './net.fixture'

useFakeServer()

/** Makes a figure that records all calls. */
function figureAt(x: number, y: number, type: number): Figure {
  const known: Partial<Figure> = {
    type,
    logicX: x,
    logicY: y,
    getAttValue: att => (att === ATT.net_x ? x : y),
  }
  return new Proxy(known, {
    get: (target, name: keyof Figure) =>
      target[name] ?? ((...args: unknown[]) => void calls.push([name, ...args])),
  }) as Figure
}

// the types of figures (`CritterType`)
const PLAYER = 101
const MONSTER = 102
const PARTNER = 104

// the messages about movements
const MONSTER_STEP = ProtoId.S_465
const MOVE = ProtoId.S_451
const CORRECTION = ProtoId.S_452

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
  ['a step', MONSTER_STEP, MONSTER, stepRecord('宝宝', 3, 6, 6, walk), [['notifyWalk', 3, 6, 6]]],
  [
    'a step along one axis',
    MONSTER_STEP,
    MONSTER,
    stepRecord('宝宝', 2, 6, 5, walk),
    [['notifyWalk', 2, 6, 5]],
  ],
  ['a step to where it stands', MONSTER_STEP, MONSTER, stepRecord('宝宝', 2, 5, 5, walk), []],
  [
    'a run',
    MOVE,
    PLAYER,
    stepRecord('宝宝', 1, -2, 300, run),
    [['removeAllActions'], ['notifyRun', 1, -2, 300]],
  ],
  ['a stop', MOVE, PLAYER, stepRecord('宝宝', 1, 5, 5, stop), [['removeAllActions'], ['doStand']]],
  ['the stop of a partner', MOVE, PARTNER, stepRecord('宝宝', 1, 7, 5, stop), [['notifyStopMove', 7, 5]]],
  [
    'the path of a monster',
    MOVE,
    MONSTER,
    pathRecord('宝宝', path, { runs: true }),
    [['cancleMoving'], ['notifyStopMove', 5, 5], ['addWalkPath', 0, 3], ['addWalkPath', 0, 4], ['doRun']],
  ],
  ['a monster without a path', MOVE, MONSTER, pathRecord('宝宝', []), [['cancleMoving']]],
  ['a correction', CORRECTION, PLAYER, placeRecord('宝宝', 4, 9, 9), [['recorrectPos', 4, 9, 9]]],
])('applies %s', (_what, id, type, record, expected) => {
  vi.spyOn(critterManager, 'getCritter').mockImplementation(figureId =>
    figureId === '宝宝' ? figureAt(5, 5, type) : null,
  )
  lastWire().move(id, record)
  expect(calls).toEqual(expected)
})

test("doesn't move a figure that hasn't reached its last position yet", () => {
  // it should be at 5, 5, but is still drawn one cell before
  const late = { ...figureAt(5, 5, PLAYER), logicX: 4, getAttValue: () => 5 }
  vi.spyOn(critterManager, 'getCritter').mockReturnValue(late)
  lastWire().move(MOVE, stepRecord('p', 1, 6, 6, walk))
  expect(calls).toEqual([])
})

test('restarts automatic fighting from the corrected position', () => {
  Object.assign(GameAPI, { selfData: { id: 'me', isAutoFighting: true } })
  vi.spyOn(critterManager, 'getCritter').mockReturnValue(figureAt(5, 5, PLAYER))
  for (const name of ['stopMoveAndFight', 'clearTarget', 'startAutoFight'] as const)
    vi.spyOn(selfControl, name).mockImplementation(() => void calls.push([name]))
  lastWire().move(CORRECTION, placeRecord('me', 4, 9, 9))
  GameAPI.selfData = null
  expect(calls.map(([name]) => name)).toEqual([
    'stopMoveAndFight',
    'clearTarget',
    'recorrectPos',
    'startAutoFight',
  ])
})
