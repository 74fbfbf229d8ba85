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

test('a red dot shows while any of its ids is lit, those of activities only for their own', async () => {
  const check = vi.spyOn(redPointManager, 'checkRedPointById').mockReturnValue()
  const node = await show('<div><u data-node="redNode" hidden></u></div>')
  const dot = node.addComponent(RedPointComp)
  const light = (id: RedPointId, isShow: boolean, param?: string) => {
    bus.emit(EventType.RED_POINT_CHANGE, { id, isShow, ...(param ? { param } : {}) })
    return dot.redNode.active
  }
  const { mail, bag_red, huodong, meirizanzhu } = RedPointId
  const given = [mail, bag_red]
  dot.setRedPointIdList(given)
  dot.forceRefreshList()
  expect(check.mock.calls.slice(-2)).toEqual([[mail], [bag_red]])
  expect([light(mail, true), light(bag_red, true), light(mail, false), light(bag_red, false)]).toEqual([
    ...[true, true, true, false],
  ])
  expect(light(RedPointId.wing, true)).toBe(false)
  dot.forcedShow()
  dot.clear()
  expect([dot.redNode.active, given]).toEqual([false, [mail, bag_red]])

  dot.setHuodongMain([huodong], 'huodong01')
  expect(check.mock.calls.at(-1)).toEqual([huodong, { mainId: 'huodong01' }])
  expect([
    light(huodong, true, 'huodong02'),
    light(huodong, true),
    light(huodong, true, 'huodong01'),
  ]).toEqual([...[false, false, true]])
  dot.setHuodongMain([meirizanzhu], 'mrcz')
  expect([light(meirizanzhu, true), light(meirizanzhu, true, 'mrcz')]).toEqual([false, true])
})

test('a dot that is still hidden keeps what it was told', async () => {
  const node = await show('<div><u data-node="redNode" hidden></u></div>')
  node.active = false
  const dot = node.addComponent(RedPointComp)
  dot.setRedPointIdList([RedPointId.mail])
  bus.emit(EventType.RED_POINT_CHANGE, { id: RedPointId.mail, isShow: true })
  node.active = true
  dot.watchAlso([RedPointId.mail, RedPointId.bag_red])
  expect([dot.redNode.active, dot.redPointIdList]).toEqual([true, [RedPointId.mail, RedPointId.bag_red]])
})

test("a system's button hears the dots of features that come after it", async () => {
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

test('windows put a dot on any part', async () => {
  const node = await show('<div style="width: 100px; height: 50px"></div>')
  RedPointManager.showOrHideRed(node, false)
  expect(node.children).toHaveLength(0)
  RedPointManager.showOrHideRed(node, true)
  RedPointManager.showOrHideRed(node, true)
  expect(node.children).toHaveLength(1)
  const dot = element(node, 'redpoint')
  expect([dot.offsetParent !== null, dot.offsetTop, dot.offsetLeft + dot.offsetWidth]).toEqual([true, 2, 98])
  RedPointManager.showOrHideRed(node, false)
  expect(dot.offsetParent).toBe(null)
})
