import { expect, test } from 'vitest'
import { loop } from '../engine/loop'
import { Node } from '../engine/Node'
import { DOUBLE_CLICK, Touch } from '../engine/touch'
import { EventManager } from './EventManager'

test('calls separate handlers for a click and a double click on the same node', () => {
  const cell = new Node('cell')
  const heard: string[] = []
  const owner = { name: 'bag' }
  EventManager.onClickNodeEvent(
    cell,
    function (this: typeof owner) {
      heard.push(`click in the ${this.name}`)
    },
    owner,
  )
  EventManager.onDoubleNodeEvent(cell, () => heard.push('double'))
  const tap = () => cell.emit('click', new Touch(1, cell, 0, 0))
  /** Seconds after which another tap no longer makes a double click. */
  const PAUSE = DOUBLE_CLICK + 0.1
  tap()
  loop.step(PAUSE)
  tap()
  tap()
  loop.step(PAUSE)
  expect(heard).toEqual(['click in the bag', 'double'])
})
