import { beforeEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { JOB } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { presence } from '../../core/presence'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { FAKE_ITEM } from '../../items/things/ItemConst'
import * as stock from '../../items/things/stock'
import { CritterType } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { add, block } from '../../world/figures/entities.fixture'
import { SelfControl } from '../auto/SelfControl'
import { answers, type Fight, monster, pass, player, toldOf, useFights } from '../fights.fixture'
import { PickManager } from './PickManager'

useFights()

/** A potion on the ground; 1 is the player's, 0 that of others. */
const drop = (id: string, x: number, y: number, owner = 1, item = '290001') =>
  add(id, CritterType.ITEM, x, y, { [ATT.net_item_owner]: owner, [ATT.net_template_id]: item })
/** The server hands out what it is asked for. */
const taken = () => toldOf(ProtoId.C_512).flatMap(([, body]) => (body as { list: string[] }).list)
const handOut = () => {
  for (const id of taken()) {
    PickManager.remNeedPickItemById(id)
    if (CritterManager.instance.getCritterBase(id)) CritterManager.instance.removeCritter(id)
  }
}

let fight: Fight
beforeEach(() => {
  fight = player(JOB.ZHANSHI, ['10000001'])
  PickManager.init()
  return () => PickManager.destroy()
})

test('an automatic fight fetches what is the player’s before it turns to the next enemy', () => {
  drop('near', 21, 20)
  drop('far', 25, 20)
  drop('others', 22, 20, 0)
  drop('walled', 20, 26)
  for (let x = 18; x <= 22; x++) for (const y of [24, 28]) block([x, y])
  for (let y = 24; y <= 28; y++) for (const x of [18, 22]) block([x, y])
  monster('wolf', 20, 14)
  SelfControl.getInstance().startAutoFight()
  for (let time = 0; time < 6_000; time += 100) {
    pass(100)
    handOut()
  }
  expect(taken()).toEqual(['near', 'far'])
  expect(fight.data.targetId).toBe('wolf')
})

test('led by hand the player takes in passing what it wants', () => {
  drop('potion', 23, 20)
  drop('rag', 24, 20, 1, '250202')
  vi.spyOn(UserConfigManager, 'checkCanPickDropItem').mockImplementation(
    ({ itemId }) => String(itemId) === '290001',
  )
  fight.self.startRockMove(2)
  pass(1_500)
  expect(taken()).toEqual(['potion'])
  fight.self.endRockMove()
  pass(1_000)
  drop('fallen', fight.self.logicX, fight.self.logicY)
  pass(500)
  expect(taken()).toEqual(['potion', 'fallen'])
  PickManager.forcePickItem()
  expect(taken()).toContain('rag')
})

test('asked once the player fetches all that lies about, one after the other, until he is led elsewhere', () => {
  for (const [id, x] of Object.entries({ here: 20, near: 23, far: 26, last: 30 })) drop(id, x, 20)
  PickManager.doAutoPickup()
  for (let time = 0; time < 6_000; time += 100) {
    pass(100)
    handOut()
    if (taken().includes('far')) SelfControl.getInstance().stopMoveAndFight()
  }
  expect(taken()).toEqual(['here', 'near', 'far'])
})

test('what the player points at he fetches, round a tree and whatever he leaves else', () => {
  vi.spyOn(UserConfigManager, 'checkCanPickDropItem').mockReturnValue(false)
  for (const y of [19, 20, 21]) block([22, y])
  const rag = drop('rag', 24, 20)
  drop('other', 20, 24)
  SelfControl.getInstance().doCritterClick(rag)
  pass(4_000)
  expect(taken()).toEqual(['rag'])
})

test('what a full bag refused is taken when there is room', () => {
  const room = vi.spyOn(stock, 'getLeftBagNum').mockReturnValue(1)
  for (const id of ['first', 'second']) drop(id, 21, 20)
  PickManager.doAutoPickup()
  room.mockReturnValue(0)
  answers.at(-1)?.({ list: ['first'] }, 0)
  PickManager.remNeedPickItemById('first')
  CritterManager.instance.removeCritter('first')
  EventUtils.instance.emit(EventType.ITEM_CHANGE)
  expect(taken()).toEqual(['first', 'second'])
  room.mockReturnValue(1)
  EventUtils.instance.emit(EventType.ITEM_CHANGE)
  expect(taken()).toEqual(['first', 'second', 'second'])
})

test('into a full bag goes only what needs no place there', () => {
  vi.spyOn(stock, 'getLeftBagNum').mockReturnValue(0)
  drop('potion', 21, 20)
  expect(PickManager.isNeedPickItem()).toBe(false)
  drop('coins', 22, 20, 1, FAKE_ITEM.MONEY_BIND)
  expect([PickManager.doAutoPickup(), PickManager.isNeedPickItem()]).toEqual([true, true])
})

test('while nobody is there the last free slots are left for what soon makes room again', () => {
  const room = vi.spyOn(stock, 'getLeftBagNum').mockReturnValue(6)
  const isAway = vi.spyOn(presence, 'isAway').mockReturnValue(true)
  const items = { bone: '250202', robe: 'EB110', potion: '290001', better: 'E100' }
  for (const [id, item] of Object.entries(items)) drop(id, 21, 20, 1, item)
  PickManager.doAutoPickup()
  room.mockReturnValue(5)
  PickManager.doAutoPickup()
  expect(taken()).toEqual(['bone', 'potion', 'better'])
  isAway.mockReturnValue(false)
  PickManager.doAutoPickup()
  expect(taken().at(-1)).toBe('robe')
})
