import { expect, test } from 'vitest'
import { Node } from '../../engine/Node'
import { ActionComp } from './ActionComp'
import { ActionData } from './ActionData'
import { CritterUtils } from './CritterUtils'

/** The middle of a column of cells in pixels. */
const middleOf = (column: number) => CritterUtils.logicPos2PixesPos(column, 3).x

/** A node on cell 3, 3 whose actions are recorded. */
function walker() {
  const node = new Node('walker')
  const { x, y } = CritterUtils.logicPos2PixesPos(3, 3)
  node.setPosition(x, y)
  const action = node.addComponent(ActionComp)
  const ends: string[] = []
  action.onMoveUpdate = (px, py) => node.setPosition(px, py)
  action.onActionEnd = (px, py) => ends.push(`${px},${py}`)
  return { node, action, ends }
}

test('a move goes straight to its cell and ends there once', () => {
  const { node, action, ends } = walker()
  const { y } = node
  action.move2CellPos(500, 5, 3, true)
  action.onFrame(0.25)
  expect(node.x).toBe(middleOf(4))
  expect(node.y).toBe(y)
  expect(action.isChong).toBe(true)
  expect(ends).toEqual([])
  action.onFrame(0.3)
  action.onFrame(1)
  expect(node.x).toBe(middleOf(5))
  expect(action.isChong).toBe(false)
  expect(ends).toEqual(['5,3'])
})

test('steps in a row lose no time between two frames', () => {
  const { node, action } = walker()
  let column = 3
  action.onActionEnd = () => action.move2CellPos(100, ++column, 3)
  action.playAction(100)
  for (let i = 0; i < 65; i++) action.onFrame(0.016)
  // 1040 ms: the wait, nine whole steps and 40 ms of the tenth
  expect(column).toBe(13)
  expect(Math.round(node.x)).toBe(middleOf(3 + 9.4))
})

test('an action without a move ends without a cell', () => {
  const { action, ends } = walker()
  action.playAction(100)
  action.onFrame(0.1)
  expect(ends).toEqual(['-1,-1'])
})

test('a move that is stopped, as by an obstacle, never ends', () => {
  const { action, ends } = walker()
  action.move2CellPos(100, 5, 3)
  action.onMoveUpdate = () => action.stopMove()
  action.onFrame(1)
  action.onFrame(1)
  expect(ends).toEqual([])
})

test('action records are reset before they are reused, and can only be returned once', () => {
  const action = ActionData.create()
  Object.assign(action, { time: 5, endFrame: 3, isChong: true })
  action.free()
  expect(() => action.free()).toThrow('twice')
  const reused = ActionData.create()
  expect(reused).toBe(action)
  expect(reused.time).toBe(0)
  expect(reused.endFrame).toBe(-1)
  expect(reused.isChong).toBe(false)
})
