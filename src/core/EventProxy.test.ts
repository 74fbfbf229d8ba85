import { expect, test, vi } from 'vitest'
import { Node } from '../engine/Node'
import { EventProxy } from './EventProxy'
import { EventType } from './EventType'
import { EventUtils } from './EventUtils'

const bus = EventUtils.instance

test('shares one group per node, so that a later call can remove earlier subscriptions', () => {
  const node = new Node('view')
  const heard: string[] = []
  const onMap = (id: string) => {
    heard.push(id)
    EventProxy.create(node).removeEvent(EventType.MAP_ENTER, onMap)
  }
  EventProxy.create(node).addEvent(EventType.MAP_ENTER, onMap)
  const other = bus.on(EventType.MAP_ENTER, id => heard.push(`other ${id}`))
  bus.emit(EventType.MAP_ENTER, 'm1', '')
  bus.emit(EventType.MAP_ENTER, 'm2', 'm1')
  other()
  expect(heard).toEqual(['m1', 'other m1', 'other m2'])
})

test('keeps groups without a node independent of each other', () => {
  const [first, second] = [EventProxy.create(), EventProxy.create(null)]
  const handler = vi.fn()
  first.addEvent(EventType.DAY_UPDATE, handler)
  second.addEvent(EventType.DAY_UPDATE, handler)
  first.removeAllEventListeners()
  bus.emit(EventType.DAY_UPDATE)
  expect(handler).toHaveBeenCalledTimes(1)
  second.removeAllEventListeners()
  bus.emit(EventType.DAY_UPDATE)
  expect(handler).toHaveBeenCalledTimes(1)
})

test('ignores subscriptions of a destroyed node', () => {
  const node = new Node('view')
  let heard = 0
  const before = bus.size
  EventProxy.create(node).addEvent(EventType.DAY_UPDATE, () => heard++)
  node.destroy()
  EventProxy.create(node).addEvent(EventType.DAY_UPDATE, () => heard++)
  bus.emit(EventType.DAY_UPDATE)
  expect(heard).toBe(0)
  expect(bus.size).toBe(before)
})

test('treats two pairs of names as the same events', () => {
  const heard: unknown[] = []
  const group = EventProxy.create()
  group.addEvent(EventType.USER_SETTING_CHANGE, (key, value) => heard.push(key, value))
  group.addEvent(EventType.ACTIVE_TIME_OVER, ({ id }) => heard.push(id))
  bus.emit(EventType.SET_CHANGE, 'showName', 1)
  bus.emit('ACTIVE_TIMEOVER', { id: 'hd_1' })
  group.removeAllEventListeners()
  expect(heard).toEqual(['showName', 1, 'hd_1'])
})
