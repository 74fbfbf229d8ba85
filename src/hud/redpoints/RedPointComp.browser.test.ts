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

const { mail, bag_red, huodong, meirizanzhu } = RedPointId

/** Adds a red dot to the page, in a node that may be hidden at first. */
async function showDot({ isHidden = false } = {}) {
  const node = await show('<div><u data-node="redNode" hidden></u></div>')
  node.active = !isHidden
  const dot = node.addComponent(RedPointComp)
  return {
    node,
    dot,
    /** Reports the state of an id, of one activity if there is one. Returns whether the dot is then visible. */
    isVisibleAfter(id: RedPointId, isShow: boolean, activity?: string): boolean {
      bus.emit(EventType.RED_POINT_CHANGE, { id, isShow, ...(activity ? { param: activity } : {}) })
      return dot.redNode.active
    },
  }
}

test('a red dot is visible while one of its ids is lit', async () => {
  const check = vi.spyOn(redPointManager, 'checkRedPointById').mockReturnValue()
  const { dot, isVisibleAfter } = await showDot()
  const ids = [mail, bag_red]
  dot.setRedPointIdList(ids)
  dot.forceRefreshList()
  expect(check.mock.calls.slice(-2)).toEqual([[mail], [bag_red]])
  expect(isVisibleAfter(mail, true)).toBe(true)
  expect(isVisibleAfter(bag_red, true)).toBe(true)
  expect(isVisibleAfter(mail, false)).toBe(true)
  expect(isVisibleAfter(bag_red, false)).toBe(false)
  // the id of another dot
  expect(isVisibleAfter(RedPointId.wing, true)).toBe(false)
  dot.forcedShow()
  dot.clear()
  expect(dot.redNode.active).toBe(false)
  // the caller's list isn't cleared
  expect(ids).toEqual([mail, bag_red])
})

test('the red dot of an activity isn’t lit by others', async () => {
  const check = vi.spyOn(redPointManager, 'checkRedPointById').mockReturnValue()
  const { dot, isVisibleAfter } = await showDot()
  dot.setHuodongMain([huodong], 'huodong01')
  expect(check.mock.calls.at(-1)).toEqual([huodong, { mainId: 'huodong01' }])
  expect(isVisibleAfter(huodong, true, 'huodong02')).toBe(false)
  expect(isVisibleAfter(huodong, true)).toBe(false)
  expect(isVisibleAfter(huodong, true, 'huodong01')).toBe(true)
  // sponsorships have an id of their own, and "mrcz" as their activity
  dot.setHuodongMain([meirizanzhu], 'mrcz')
  expect(isVisibleAfter(meirizanzhu, true)).toBe(false)
  expect(isVisibleAfter(meirizanzhu, true, 'mrcz')).toBe(true)
})

test('a hidden dot keeps its state until it is shown', async () => {
  const { node, dot } = await showDot({ isHidden: true })
  dot.setRedPointIdList([mail])
  bus.emit(EventType.RED_POINT_CHANGE, { id: mail, isShow: true })
  node.active = true
  dot.watchAlso([mail, bag_red])
  expect(dot.redNode.active).toBe(true)
  expect(dot.redPointIdList).toEqual([mail, bag_red])
})

test('a system’s button also shows the dots of features that load later', async () => {
  const dots: RedPointId[] = []
  vi.spyOn(redPointManager, 'dotsOf').mockReturnValue(dots)
  const { dot } = await showDot()
  features.expectMore()
  dot.followSystem('so_chibang')
  dots.push(RedPointId.wing)
  features.noteAllLoaded()
  bus.emit(EventType.RED_POINT_CHANGE, { id: RedPointId.wing, isShow: true })
  expect(dot.redNode.active).toBe(true)
})

test('a window can put a dot on any node, in its upper right corner', async () => {
  const node = await show('<div style="width: 100px; height: 50px"></div>')
  RedPointManager.showOrHideRed(node, false)
  expect(node.children).toHaveLength(0)
  RedPointManager.showOrHideRed(node, true)
  RedPointManager.showOrHideRed(node, true)
  expect(node.children).toHaveLength(1)
  const dot = element(node, 'redpoint')
  expect(dot.offsetParent !== null).toBe(true)
  // 2 pixels from both edges of the node
  expect(dot.offsetTop).toBe(2)
  expect(dot.offsetLeft + dot.offsetWidth).toBe(100 - 2)
  RedPointManager.showOrHideRed(node, false)
  expect(dot.offsetParent).toBe(null)
})
