import { expect, test, vi } from 'vitest'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import * as pictures from '../map/mapPictures'
import { ATT, add, CritterType, step, useEntities } from './entities.fixture'
import type { Item } from './Item'

useEntities()

/** The effect around an item, which is stored where figures have their clothes. */
const GLOW = 77
/** Drops an item on a day after the server's opening. */
const drop = (day: number, attributes = {}): Item => {
  vi.spyOn(ServerTimeUtils, 'getOpenServerDay').mockReturnValue(day)
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
  return add('drop', CritterType.ITEM, 5, 5, {
    [ATT.net_show_name]: true,
    [ATT.net_cloth]: GLOW,
    [ATT.net_img_name]: 'potion.png',
    ...attributes,
  }) as never
}

test('on the first days an item appears after a second, and glows after another', () => {
  const loadPicture = vi.spyOn(pictures, 'itemPicture').mockReturnValue()
  const item = drop(2)
  step(980)
  expect(loadPicture).toHaveBeenCalledTimes(0)
  expect(item.mHead).toBeNull()
  step(40)
  expect(loadPicture.mock.calls[0]?.[0]).toBe('potion.png')
  expect(item.mHead?.node.active).toBe(true)
  expect(item.effectComp).toBeNull()
  step(1000)
  expect(item.effectComp?.effectId).toBe(GLOW)
})

test('on later days an item appears later and doesn’t glow', () => {
  vi.spyOn(pictures, 'itemPicture').mockReturnValue()
  const item = drop(4)
  // after 1 to 2 seconds, here 1.5
  step(1480)
  expect(item.mHead).toBeNull()
  step(40)
  expect(item.mHead?.node.active).toBe(true)
  step(3000)
  expect(item.effectComp).toBeNull()
})

test('an item without a name shows neither name nor glow until the player wants to see it', () => {
  vi.spyOn(pictures, 'itemPicture').mockReturnValue()
  const item = drop(1, { [ATT.net_show_name]: false })
  step(2100)
  expect(item.mHead?.node.active).toBe(false)
  expect(item.effectComp).toBeNull()
  item.setAttValue(ATT.net_show_name, true)
  step(1020)
  expect(item.mHead?.node.active).toBe(true)
  expect(item.mHead?.txtName.node.running).toBe(true)
  expect(item.effectComp?.effectId).toBe(GLOW)
  item.setAttValue(ATT.net_show_name, false)
  expect(item.mHead?.node.active).toBe(false)
  expect(item.effectComp).toBeNull()
})

test('an item that is picked up before it appears loads no picture', () => {
  const loadPicture = vi.spyOn(pictures, 'itemPicture').mockReturnValue()
  drop(1).leave()
  step(3000)
  expect(loadPicture).not.toHaveBeenCalled()
})

test('an item lies below figures, and a tap on its cell selects it', () => {
  const item = drop(1)
  const wolf = add('wolf', CritterType.MONSTER, 5, 5)
  expect(item.node.zIndex).toBeLessThan(wolf.node.zIndex)
  const { x, y } = item.node
  expect(item.isTouched(x + 25, y)).toBe(true)
  expect(item.isTouched(x + 26, y)).toBe(false)
  expect(item.isTouched(x, y + 17)).toBe(false)
})
