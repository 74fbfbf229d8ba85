import { beforeEach, expect, test, vi } from 'vitest'
import { ITEM } from '../../../content/items/ids'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { JOB } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { presence } from '../../core/presence'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { FAKE_ITEM } from '../../items/things/ItemConst'
import * as stock from '../../items/things/stock'
import { CritterType, DIR } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { add, block } from '../../world/figures/entities.fixture'
import { SelfControl } from '../auto/SelfControl'
import {
  addMonster,
  addPlayer,
  type Fight,
  logOf,
  passTime,
  replyHandlers,
  useFights,
} from '../fights.fixture'
import { PickManager } from './PickManager'

useFights()

/** Puts a potion on the ground. Its owner is 1 for the player, 0 for others. */
const drop = (id: string, x: number, y: number, owner = 1, item: string = ITEM.healingPotion) =>
  add(id, CritterType.ITEM, x, y, { [ATT.net_item_owner]: owner, [ATT.net_template_id]: item })
const requestedDrops = () => logOf(ProtoId.C_512).flatMap(([, body]) => (body as { list: string[] }).list)
/** Answers all requests: the requested drops disappear. */
const handOut = () => {
  for (const id of requestedDrops()) {
    PickManager.remNeedPickItemById(id)
    if (CritterManager.instance.getCritterBase(id)) CritterManager.instance.removeCritter(id)
  }
}

let fight: Fight
beforeEach(() => {
  fight = addPlayer(JOB.ZHANSHI, ['10000001'])
  PickManager.init()
  return () => PickManager.destroy()
})

test('an automatic fight picks up the player’s drops before it attacks the next enemy', () => {
  drop('near', 21, 20)
  drop('far', 25, 20)
  drop('others', 22, 20, 0)
  drop('walled', 20, 26)
  for (let x = 18; x <= 22; x++) for (const y of [24, 28]) block([x, y])
  for (let y = 24; y <= 28; y++) for (const x of [18, 22]) block([x, y])
  addMonster('wolf', 20, 14)
  SelfControl.getInstance().startAutoFight()
  for (let time = 0; time < 6_000; time += 100) {
    passTime(100)
    handOut()
  }
  expect(requestedDrops()).toEqual(['near', 'far'])
  expect(fight.data.targetId).toBe('wolf')
})

test('a player who walks by joystick picks up wanted drops in passing', () => {
  drop('potion', 23, 20)
  drop('bone', 24, 20, 1, ITEM.bone)
  vi.spyOn(UserConfigManager, 'checkCanPickDropItem').mockImplementation(
    ({ itemId }) => String(itemId) === ITEM.healingPotion,
  )
  fight.self.startRockMove(DIR.DIR_RIGHT)
  passTime(1_500)
  expect(requestedDrops()).toEqual(['potion'])
  fight.self.endRockMove()
  passTime(1_000)
  drop('fallen', fight.self.logicX, fight.self.logicY)
  passTime(500)
  expect(requestedDrops()).toEqual(['potion', 'fallen'])
  PickManager.forcePickItem()
  expect(requestedDrops()).toContain('bone')
})

test('one command picks up all drops nearby one after the other, until the player moves elsewhere', () => {
  for (const [id, x] of Object.entries({ here: 20, near: 23, far: 26, last: 30 })) drop(id, x, 20)
  PickManager.doAutoPickup()
  for (let time = 0; time < 6_000; time += 100) {
    passTime(100)
    handOut()
    if (requestedDrops().includes('far')) SelfControl.getInstance().stopMoveAndFight()
  }
  expect(requestedDrops()).toEqual(['here', 'near', 'far'])
})

test('a drop that the player taps on is picked up even if his settings exclude it', () => {
  vi.spyOn(UserConfigManager, 'checkCanPickDropItem').mockReturnValue(false)
  for (const y of [19, 20, 21]) block([22, y])
  const potion = drop('potion', 24, 20)
  drop('other', 20, 24)
  SelfControl.getInstance().doCritterClick(potion)
  passTime(4_000)
  expect(requestedDrops()).toEqual(['potion'])
})

test('drops that were refused because of a full bag are requested again once there is room', () => {
  const room = vi.spyOn(stock, 'getLeftBagNum').mockReturnValue(1)
  for (const id of ['first', 'second']) drop(id, 21, 20)
  PickManager.doAutoPickup()
  room.mockReturnValue(0)
  replyHandlers.at(-1)?.({ list: ['first'] }, 0)
  PickManager.remNeedPickItemById('first')
  CritterManager.instance.removeCritter('first')
  EventUtils.instance.emit(EventType.ITEM_CHANGE)
  expect(requestedDrops()).toEqual(['first', 'second'])
  room.mockReturnValue(1)
  EventUtils.instance.emit(EventType.ITEM_CHANGE)
  expect(requestedDrops()).toEqual(['first', 'second', 'second'])
})

test('with a full bag only drops that need no slot are picked up', () => {
  vi.spyOn(stock, 'getLeftBagNum').mockReturnValue(0)
  drop('potion', 21, 20)
  expect(PickManager.isNeedPickItem()).toBe(false)
  drop('coins', 22, 20, 1, FAKE_ITEM.MONEY_BIND)
  expect([PickManager.doAutoPickup(), PickManager.isNeedPickItem()]).toEqual([true, true])
})

test('while the player is away the last free slots are kept for items that soon make room again', () => {
  const room = vi.spyOn(stock, 'getLeftBagNum').mockReturnValue(6)
  const isAway = vi.spyOn(presence, 'isAway').mockReturnValue(true)
  // the potion will be drunk, and the better weapon worn, but the other two stay in the bag
  const items = { bone: ITEM.bone, robe: 'EB110', potion: ITEM.healingPotion, better: 'E100' }
  for (const [id, item] of Object.entries(items)) drop(id, 21, 20, 1, item)
  PickManager.doAutoPickup()
  // only the five slots are left that are kept
  room.mockReturnValue(5)
  PickManager.doAutoPickup()
  expect(requestedDrops()).toEqual(['bone', 'potion', 'better'])
  isAway.mockReturnValue(false)
  PickManager.doAutoPickup()
  expect(requestedDrops().at(-1)).toBe('robe')
})
