import { expect, test } from 'vitest'
import { Node } from '../../engine/Node'
import { ActionComp } from './ActionComp'
import { ActionData } from './ActionData'
import { CritterUtils } from './CritterUtils'

function walker() {
  const node = new Node('walker')
  const { x, y } = CritterUtils.logicPos2PixesPos(3, 3)
  node.setPosition(x, y)
  const action = node.addComponent(ActionComp)
  const ends: string[] = []
  action.onMoveUpdate = (px, py) => node.setPosition(px, py)
  action.onActionEnd = (x, y) => ends.push(`${x},${y}`)
  return { node, action, ends }
}

test('a move goes straight to its cell and ends there once', () => {
  const { node, action, ends } = walker()
  action.move2CellPos(500, 5, 3, true)
  action.onFrame(0.25)
  expect([node.x, node.y, action.isChong, ends]).toEqual([225, -119, true, []])
  action.onFrame(0.3)
  action.onFrame(1)
  expect([node.x, action.isChong, ends]).toEqual([275, false, ['5,3']])
})

test('steps that follow each other lose no time at the frames between them', () => {
  const { node, action } = walker()
  let cell = 3
  action.onActionEnd = () => action.move2CellPos(100, ++cell, 3)
  action.playAction(100)
  for (let i = 0; i < 65; i++) action.onFrame(0.016)
  // 1040 ms: the wait, nine whole steps and 40 ms of the tenth
  expect([cell, Math.round(node.x)]).toEqual([13, 175 + 9.4 * 50])
})

test('an action without a move ends nowhere, a stopped one not at all', () => {
  const { action, ends } = walker()
  action.playAction(100)
  action.onFrame(0.1)
  action.move2CellPos(100, 5, 3)
  action.onMoveUpdate = () => action.stopMove()
  action.onFrame(1)
  action.onFrame(1)
  expect(ends).toEqual(['-1,-1'])
})

test('records are used again, clean, and given back once', () => {
  const action = ActionData.create()
  Object.assign(action, { time: 5, endFrame: 3, isChong: true })
  action.free()
  expect(() => action.free()).toThrow('twice')
  const again = ActionData.create()
  expect(again).toBe(action)
  expect([again.time, again.endFrame, again.isChong]).toEqual([0, -1, false])
})
