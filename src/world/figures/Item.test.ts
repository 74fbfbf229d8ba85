import { expect, test, vi } from 'vitest'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import * as pictures from '../map/mapPictures'
import { ATT, add, CritterType, step, useEntities } from './entities.fixture'
import type { Item } from './Item'

useEntities()

const drop = (day: number, more = {}): Item => {
  vi.spyOn(ServerTimeUtils, 'getOpenServerDay').mockReturnValue(day)
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
  return add('drop', CritterType.ITEM, 5, 5, {
    [ATT.net_show_name]: true,
    [ATT.net_cloth]: 77,
    [ATT.net_img_name]: 'potion.png',
    ...more,
  }) as never
}

test('on the first days a drop is seen after a second, and glows after another', () => {
  const asked = vi.spyOn(pictures, 'itemPicture').mockReturnValue()
  const item = drop(2)
  step(980)
  expect([asked.mock.calls.length, item.mHead]).toEqual([0, null])
  step(40)
  expect([asked.mock.calls[0]?.[0], item.mHead?.node.active]).toEqual(['potion.png', true])
  expect(item.effectComp).toBeNull()
  step(1000)
  expect(item.effectComp?.effectId).toBe(77)
})

test('later it takes longer and does not glow', () => {
  vi.spyOn(pictures, 'itemPicture').mockReturnValue()
  const item = drop(4)
  step(1480)
  expect(item.mHead).toBeNull()
  step(40)
  expect(item.mHead?.node.active).toBe(true)
  step(3000)
  expect(item.effectComp).toBeNull()
})

test('one that is not to be named shows neither name nor glow until it is', () => {
  vi.spyOn(pictures, 'itemPicture').mockReturnValue()
  const item = drop(1, { [ATT.net_show_name]: false })
  step(2100)
  expect([item.mHead?.node.active, item.effectComp]).toEqual([false, null])
  item.setAttValue(ATT.net_show_name, true)
  step(1020)
  expect([item.mHead?.node.active, item.mHead?.txtName.node.running]).toEqual([true, true])
  expect(item.effectComp?.effectId).toBe(77)
  item.setAttValue(ATT.net_show_name, false)
  expect([item.mHead?.node.active, item.effectComp]).toEqual([false, null])
})

test('picked up before it is seen, it asks for nothing', () => {
  const asked = vi.spyOn(pictures, 'itemPicture').mockReturnValue()
  drop(1).leave()
  step(3000)
  expect(asked).not.toHaveBeenCalled()
})

test('it lies under figures, and a tap counts on its cell', () => {
  const item = drop(1)
  const wolf = add('wolf', CritterType.MONSTER, 5, 5)
  expect(item.node.zIndex).toBeLessThan(wolf.node.zIndex)
  const { x, y } = item.node
  expect([item.isTouched(x + 25, y), item.isTouched(x + 26, y), item.isTouched(x, y + 17)]).toEqual([
    true,
    false,
    false,
  ])
})
