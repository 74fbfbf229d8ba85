import { beforeEach, expect, test, vi } from 'vitest'
import { ITEM } from '../../../content/items/ids'
import { JOB } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { presence } from '../../core/presence'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { FAKE_ITEM } from '../../items/things/ItemConst'
import * as stock from '../../items/things/stock'
import { DIR } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { block } from '../../world/figures/entities.fixture'
import { SelfControl } from '../auto/SelfControl'
import {
  addDrop,
  addMonster,
  addPlayer,
  type Fight,
  handOutDrops,
  passTime,
  replyHandlers,
  requestedDrops,
  useFights,
} from '../fights.fixture'
import { SKILL } from '../skills/skills.fixture'
import { PickManager } from './PickManager'

useFights()

/** The ids of all requested drops, in order. */
const requestedIds = () => requestedDrops().flat()

let fight: Fight
beforeEach(() => {
  fight = addPlayer(JOB.ZHANSHI, [SKILL.slash])
  PickManager.init()
  return () => PickManager.destroy()
})

test('an automatic fight picks up the player’s drops before it attacks the next enemy', () => {
  addDrop('near', 21, 20)
  addDrop('far', 25, 20)
  addDrop('others', 22, 20, { isOwn: false })
  addDrop('walled', 20, 26)
  // walls on all four sides of it
  for (let x = 18; x <= 22; x++) block([x, 24], [x, 28])
  for (let y = 24; y <= 28; y++) block([18, y], [22, y])
  addMonster('wolf', 20, 14)
  SelfControl.getInstance().startAutoFight()
  for (let time = 0; time < 6_000; time += 100) {
    passTime(100)
    handOutDrops()
  }
  expect(requestedIds()).toEqual(['near', 'far'])
  expect(fight.data.targetId).toBe('wolf')
})

test('a player who walks by joystick picks up wanted drops in passing', () => {
  addDrop('potion', 23, 20)
  addDrop('bone', 24, 20, { item: ITEM.bone })
  vi.spyOn(UserConfigManager, 'checkCanPickDropItem').mockImplementation(
    ({ itemId }) => String(itemId) === ITEM.healingPotion,
  )
  fight.self.startRockMove(DIR.DIR_RIGHT)
  passTime(1_500)
  expect(requestedIds()).toEqual(['potion'])
  // he also picks up what falls where he stands
  fight.self.endRockMove()
  passTime(1_000)
  addDrop('fallen', fight.self.logicX, fight.self.logicY)
  passTime(500)
  expect(requestedIds()).toEqual(['potion', 'fallen'])
  // a command takes even what his settings exclude
  PickManager.forcePickItem()
  expect(requestedIds()).toContain('bone')
})

test('one command picks up all drops nearby one after the other, until the player moves elsewhere', () => {
  for (const [id, x] of Object.entries({ here: 20, near: 23, far: 26, last: 30 })) addDrop(id, x, 20)
  PickManager.doAutoPickup()
  for (let time = 0; time < 6_000; time += 100) {
    passTime(100)
    handOutDrops()
    if (requestedIds().includes('far')) SelfControl.getInstance().stopMoveAndFight()
  }
  expect(requestedIds()).toEqual(['here', 'near', 'far'])
})

test('a drop that the player taps on is picked up even if his settings exclude it', () => {
  vi.spyOn(UserConfigManager, 'checkCanPickDropItem').mockReturnValue(false)
  // a wall between them, around which he walks
  for (const y of [19, 20, 21]) block([22, y])
  const potion = addDrop('potion', 24, 20)
  addDrop('other', 20, 24)
  SelfControl.getInstance().doCritterClick(potion)
  passTime(4_000)
  expect(requestedIds()).toEqual(['potion'])
})

test('drops that were refused because of a full bag are requested again once there is room', () => {
  const room = vi.spyOn(stock, 'getLeftBagNum').mockReturnValue(1)
  for (const id of ['first', 'second']) addDrop(id, 21, 20)
  PickManager.doAutoPickup()
  // the bag is full after the first one
  room.mockReturnValue(0)
  replyHandlers.at(-1)?.({ list: ['first'] }, 0)
  PickManager.remNeedPickItemById('first')
  CritterManager.instance.removeCritter('first')
  // there is still no room
  EventUtils.instance.emit(EventType.ITEM_CHANGE)
  expect(requestedIds()).toEqual(['first', 'second'])
  room.mockReturnValue(1)
  EventUtils.instance.emit(EventType.ITEM_CHANGE)
  expect(requestedIds()).toEqual(['first', 'second', 'second'])
})

test('with a full bag only drops that need no slot are picked up', () => {
  vi.spyOn(stock, 'getLeftBagNum').mockReturnValue(0)
  addDrop('potion', 21, 20)
  expect(PickManager.isNeedPickItem()).toBe(false)
  addDrop('coins', 22, 20, { item: FAKE_ITEM.MONEY_BIND })
  expect([PickManager.doAutoPickup(), PickManager.isNeedPickItem()]).toEqual([true, true])
})

test('while the player is away the last free slots are kept for items that soon make room again', () => {
  const room = vi.spyOn(stock, 'getLeftBagNum').mockReturnValue(6)
  const isAway = vi.spyOn(presence, 'isAway').mockReturnValue(true)
  // the potion will be drunk, and the sword worn, but the bone and the staff, which is for mages, stay in the bag
  const [sword, staff] = ['E100', 'EB110']
  const items = { bone: ITEM.bone, staff, potion: ITEM.healingPotion, sword }
  for (const [id, item] of Object.entries(items)) addDrop(id, 21, 20, { item })
  PickManager.doAutoPickup()
  // now only the slots are left that are kept
  room.mockReturnValue(5)
  PickManager.doAutoPickup()
  expect(requestedIds()).toEqual(['bone', 'potion', 'sword'])
  isAway.mockReturnValue(false)
  PickManager.doAutoPickup()
  expect(requestedIds().at(-1)).toBe('staff')
})
