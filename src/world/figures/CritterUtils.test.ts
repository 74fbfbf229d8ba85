import { expect, test } from 'vitest'
import { Node } from '../../engine/Node'
import { CritterUtils } from './CritterUtils'

test('every pixel of a cell is converted to that cell', () => {
  // a cell is 50 pixels wide and 34 high
  const position = CritterUtils.logicPos2PixesPos(3, 7)
  for (const [dx, dy] of [
    [0, 0],
    [-25, 17],
    [24, -16],
  ] as const)
    expect(CritterUtils.pixesPos2LogicPos(position.x + dx, position.y + dy)).toEqual({ x: 3, y: 7 })
  expect(CritterUtils.pixesPos2LogicPos(position.x + 25, position.y - 17)).toEqual({ x: 4, y: 8 })
})

test('a step in a direction leads there, both in cells and in pixels', () => {
  for (let d = 0; d < 8; d++) {
    const to = CritterUtils.getOffsetPosByDir({ x: 5, y: 5 }, d, 2)
    expect(CritterUtils.getLogicPosDir(5, 5, to.x, to.y)).toBe(d)
    const a = CritterUtils.logicPos2PixesPos(5, 5)
    const b = CritterUtils.logicPos2PixesPos(to.x, to.y)
    expect(CritterUtils.getPixesPosDir(a.x, a.y, b.x, b.y)).toBe(d)
    expect(CritterUtils.getOffsetPosByDir(to, d, 2, -1)).toEqual({ x: 5, y: 5 })
  }
})

test('children are sorted by z-index, and keep their order if it is equal', () => {
  const parent = new Node()
  for (const [name, z] of [
    ['c', 9],
    ['a', -3],
    ['b1', 0],
    ['b2', 0],
  ] as const) {
    const child = new Node(name)
    child.zIndex = z
    parent.addChild(child)
  }
  CritterUtils.setChildrenNodeSortByZIndex(parent)
  expect(parent.children.map(c => c.name)).toEqual(['a', 'b1', 'b2', 'c'])
})
