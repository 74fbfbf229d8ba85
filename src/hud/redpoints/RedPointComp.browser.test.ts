import { expect, test, vi } from 'vitest'
import { EventType } from '../../core/EventType'
import { features } from '../../core/features'
import { redPointManager } from '../../needs/redPointManager'
import { show } from '../../ui/panels/scene.fixture'
import { bus, element, useHud } from '../hud.fixture'
import { RedPointComp } from './RedPointComp'
import { RedPointId } from './RedPointId'
import { RedPointManager } from './RedPointManager'

useHud()

test('a red dot is visible while one of its ids is lit; those of activities only count for their own', async () => {
  const check = vi.spyOn(redPointManager, 'checkRedPointById').mockReturnValue()
  const node = await show('<div><u data-node="redNode" hidden></u></div>')
  const dot = node.addComponent(RedPointComp)
  const setLit = (id: RedPointId, isShow: boolean, param?: string) => {
    bus.emit(EventType.RED_POINT_CHANGE, { id, isShow, ...(param ? { param } : {}) })
    return dot.redNode.active
  }
  const { mail, bag_red, huodong, meirizanzhu } = RedPointId
  const ids = [mail, bag_red]
  dot.setRedPointIdList(ids)
  dot.forceRefreshList()
  expect(check.mock.calls.slice(-2)).toEqual([[mail], [bag_red]])
  expect(setLit(mail, true)).toBe(true)
  expect(setLit(bag_red, true)).toBe(true)
  expect(setLit(mail, false)).toBe(true)
  expect(setLit(bag_red, false)).toBe(false)
  expect(setLit(RedPointId.wing, true)).toBe(false)
  dot.forcedShow()
  dot.clear()
  expect(dot.redNode.active).toBe(false)
  expect(ids).toEqual([mail, bag_red])

  dot.setHuodongMain([huodong], 'huodong01')
  expect(check.mock.calls.at(-1)).toEqual([huodong, { mainId: 'huodong01' }])
  expect(setLit(huodong, true, 'huodong02')).toBe(false)
  expect(setLit(huodong, true)).toBe(false)
  expect(setLit(huodong, true, 'huodong01')).toBe(true)
  dot.setHuodongMain([meirizanzhu], 'mrcz')
  expect(setLit(meirizanzhu, true)).toBe(false)
  expect(setLit(meirizanzhu, true, 'mrcz')).toBe(true)
})

test('a hidden dot keeps its state until it is shown', async () => {
  const node = await show('<div><u data-node="redNode" hidden></u></div>')
  node.active = false
  const dot = node.addComponent(RedPointComp)
  dot.setRedPointIdList([RedPointId.mail])
  bus.emit(EventType.RED_POINT_CHANGE, { id: RedPointId.mail, isShow: true })
  node.active = true
  dot.watchAlso([RedPointId.mail, RedPointId.bag_red])
  expect(dot.redNode.active).toBe(true)
  expect(dot.redPointIdList).toEqual([RedPointId.mail, RedPointId.bag_red])
})

test('a system’s button also shows the dots of features that load later', async () => {
  const dots: RedPointId[] = []
  vi.spyOn(redPointManager, 'dotsOf').mockReturnValue(dots)
  const dot = (await show('<div><u data-node="redNode" hidden></u></div>')).addComponent(RedPointComp)
  features.expectMore()
  dot.followSystem('so_chibang')
  dots.push(RedPointId.wing)
  features.allCame()
  bus.emit(EventType.RED_POINT_CHANGE, { id: RedPointId.wing, isShow: true })
  expect(dot.redNode.active).toBe(true)
})

test('a window can put a dot on any node', async () => {
  const node = await show('<div style="width: 100px; height: 50px"></div>')
  RedPointManager.showOrHideRed(node, false)
  expect(node.children).toHaveLength(0)
  RedPointManager.showOrHideRed(node, true)
  RedPointManager.showOrHideRed(node, true)
  expect(node.children).toHaveLength(1)
  const dot = element(node, 'redpoint')
  expect(dot.offsetParent !== null).toBe(true)
  expect(dot.offsetTop).toBe(2)
  expect(dot.offsetLeft + dot.offsetWidth).toBe(98)
  RedPointManager.showOrHideRed(node, false)
  expect(dot.offsetParent).toBe(null)
})
