import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ITEM } from '../../../content/items/ids'
import { DataManager } from '../../config/DataManager'
import { JOB } from '../../config/enums'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import * as stock from '../../items/things/stock'
import { vipManager } from '../../needs/vipManager'
import { CritterType, DIR } from '../../world/figures/CritterConst'
import { add, cellOf } from '../../world/figures/entities.fixture'
import type { Follower } from '../../world/figures/Follower'
import {
  addDrop,
  addPlayer,
  type Fight,
  handOutDrops,
  passTime,
  requestedDrops,
  useFights,
} from '../fights.fixture'
import { PickManager } from '../picking/PickManager'
import { SKILL } from '../skills/skills.fixture'
import { PetPickManager } from './PetPickManager'

useFights()

let fight: Fight
let pet: Follower

/** The pet follows the player and picks up drops. */
const addPet = () => PetPickManager.addPickPet(pet, true)
/** Where the pet is while the player looks up from his cell at 20, 20. */
const PLACE = [18, 22]

beforeEach(() => {
  fight = addPlayer(JOB.ZHANSHI, [SKILL.slash])
  fight.self.notifyTurnDir(DIR.DIR_UP)
  PickManager.init()
  pet = add<Follower>('fox', CritterType.FOLLOWER, 5, 5)
})
afterEach(() => {
  PetPickManager.removePickPet()
  PetPickManager.destroy()
  PickManager.destroy()
})

test('the pet stays near the player, walks after him, and is moved to him at once from far away', () => {
  addPet()
  expect(cellOf(pet)).toEqual(PLACE)
  // up to three cells away it stays where it is
  pet.setLogicPos(17, 20)
  passTime(3_000)
  expect(cellOf(pet)).toEqual([17, 20])
  pet.setLogicPos(14, 20)
  passTime(200)
  expect(pet.isMoving()).toBe(true)
  passTime(4_000)
  expect(cellOf(pet)).toEqual(PLACE)
  // from ten cells it doesn't walk
  pet.setLogicPos(10, 20)
  passTime(20)
  expect(cellOf(pet)).toEqual(PLACE)
})

test('the pet fetches the player’s drops one after the other, so that the player needn’t', () => {
  addPet()
  addDrop('far', 26, 20)
  addDrop('near', 16, 22)
  addDrop('others', 18, 21, { isOwn: false })
  addDrop('away', 35, 20)
  expect([PickManager.isNeedPickItem(), PickManager.isNeedPickItem({ byPet: true })]).toEqual([false, true])
  for (let time = 0; time < 12_000; time += 100) {
    passTime(100)
    handOutDrops()
  }
  expect(requestedDrops()).toEqual([['near'], ['far']])
  expect([PetPickManager.isPicking(), PetPickManager.moving2pick]).toEqual([false, false])
  // the main task, which waits for the pet, can continue
  expect(PickManager.isNeedPickItem({ byPet: true })).toBe(false)
})

/** The category of potions in the settings for drops. */
const POTIONS = 102

test('the pet turns back from a drop that the player no longer wants', () => {
  DataManager.setTable('ItemCfg', [
    [ITEM.healingPotion, { itemId: ITEM.healingPotion, classify: POTIONS } as never],
  ])
  addPet()
  addDrop('potion', 26, 20)
  passTime(500)
  expect(PetPickManager.isPicking()).toBe(true)
  UserConfigManager.setRuntimeConfig(`canpickup_${POTIONS}`, 0)
  passTime(6_000)
  UserConfigManager.setRuntimeConfig(`canpickup_${POTIONS}`, 1)
  expect(requestedDrops()).toEqual([])
})

test('the pet gives up a drop that it can’t reach', () => {
  addPet()
  vi.spyOn(pet, 'moveToPos').mockReturnValue()
  addDrop('stuck', 20, 20)
  // it tries for three seconds
  passTime(2_900)
  expect(PetPickManager.isPicking()).toBe(true)
  passTime(500)
  expect([PetPickManager.isPicking(), PickManager.isNeedPickItem({ byPet: true })]).toEqual([false, false])
})

test.each<[string, () => void, string[][]]>([
  ['with a full bag', () => vi.spyOn(stock, 'getLeftBagNum').mockReturnValue(0), []],
  [
    'on maps where pets fight',
    () => DataManager.setTable('MapCfg', [['m1', { id: 'm1', canPetBattle: 1 } as never]]),
    [['potion']],
  ],
])('%s the pet fetches nothing, and the player picks up his drops himself', (_, arrange, byPlayer) => {
  arrange()
  addPet()
  addDrop('potion', 21, 20)
  passTime(2_000)
  expect([requestedDrops(), PetPickManager.isAtWork()]).toEqual([byPlayer, false])
})

test('with the VIP right the pet fetches all drops nearby at once, up to the free slots', () => {
  vi.spyOn(vipManager, 'checkPermission').mockReturnValue(true)
  vi.spyOn(stock, 'getLeftBagNum').mockReturnValue(2)
  addPet()
  addDrop('far', 2, 20)
  for (let i = 0; i < 5; i++) addDrop(`d${i}`, 12 + 4 * i, 12)
  passTime(1_000)
  expect(requestedDrops()).toEqual([['d0', 'd1']])
  passTime(1_000)
  expect(requestedDrops()).toEqual([
    ['d0', 'd1'],
    ['d2', 'd3'],
  ])
})
