import { beforeEach, expect, test, vi } from 'vitest'
import type { Body, Message } from '../../../protocol/codec'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { itemManager } from '../../needs/itemManager'
import { petPickManager } from '../../needs/petPickManager'
import { MapManager } from '../map/MapManager'
import { changeSetting, useWorld } from '../map/world.fixture'
import { CritterType } from './CritterConst'
import { dataOf } from './CritterData'
import { CritterManager } from './CritterManager'
import { message } from './messages.fixture'

useWorld()

let manager: MapManager
const figureOf = (id: string) => CritterManager.instance.getCritterBase(id)
const valuesOf = (id: string, ...atts: ATT[]) => atts.map(att => figureOf(id)?.getAttValue(att))

beforeEach(() => {
  manager = MapManager.getInstance()
  DataManager.setTable('HuoBanLevelCfg', [['3', { lv: 3, resId: 10 }]] as never)
  DataManager.setTable('HuoBanSkinCfg', [['s', { id: 's', bigresWeapon: 20, maxLvRes: 30 }]] as never)
  DataManager.setTable('FashionPetCfg', [['9', { id: '9', name: '玉龟', res: 40, pick: 1 }]])
})

/** The partner wears the skin "s" at this level. */
const skin = (lv: number) => ({ skinId: 's', skinlist: [{ id: 's', lv }] })

// the model is 10 without a skin, 20 with one, and 30 from the skin's fifth level on
test.each<[partner: Body<Message<'EyePartner'>>, model: number]>([
  [{}, 10],
  [{ skinId: 'gone' }, 10],
  [{ skinId: 's' }, 20],
  [skin(4), 20],
  [skin(5), 30],
])('the model of a partner with %j', (partner, model) => {
  manager.addParter(message('EyePartner', { id: 'a', lv: 3, ...partner }))
  expect(valuesOf('a', ATT.net_cloth)).toEqual([model])
})

test('partners are named after their owners, and a setting hides those of others', () => {
  changeSetting('blockHuoban', 1)
  const partner = (id: string, chrId: string, name = '') => message('EyePartner', { id, chrId, name, lv: 3 })
  manager.addEyeParters({ chrList: [partner('a', 'me'), partner('b', 'x', 's2_s7.他')] })
  expect(valuesOf('a', ATT.net_name, ATT.net_hide)).toEqual(['我的伙伴', false])
  expect(valuesOf('b', ATT.net_name, ATT.net_hide)).toEqual(['s7.他的伙伴', true])
  manager.addParter({ ...partner('b', 'x', 's1.他'), ...skin(5) })
  expect(valuesOf('b', ATT.net_name, ATT.net_cloth)).toEqual(['他的伙伴', 30])

  manager.removeCritter('b')
  expect(GameAPI.selfPet?.id).toBe('a')
  manager.removeCritter('a')
  expect(GameAPI.selfPet).toBeNull()
})

test('the partner of an invisible player is invisible too', () => {
  const owner = CritterManager.instance.addCritter(
    'x',
    dataOf({ [ATT.net_type]: CritterType.PLAYER, [ATT.net_chrId]: 'x' }),
  )
  owner.setAttValue(ATT.attr_yinshen, 1)
  manager.addParter(message('EyePartner', { id: 'b', chrId: 'x', lv: 3 }))
  expect(figureOf('b')?.node.active).toBe(false)
})

test('the player’s own pet begins to collect, and is removed when its time is over', () => {
  const begin = vi.spyOn(petPickManager, 'addPickPet')
  const end = vi.spyOn(petPickManager, 'removePickPet')
  const pet = (id: string, chrId: string, fields = {}) =>
    message('EyePet', { id, chrId, templateId: '9', ...fields })
  manager.addEyePets({
    chrList: [pet('a', 'me'), pet('b', 'x', { name: 's1.他' }), pet('c', 'x', { templateId: '1' })],
  })
  expect(begin.mock.calls).toEqual([[figureOf('a'), true]])
  // by default the pets of others are hidden
  expect(valuesOf('b', ATT.net_name, ATT.net_hide)).toEqual(['他的玉龟', true])
  expect(figureOf('c')).toBeNull()
  manager.updatePickPet(pet('a', 'me', { time: '99' }))
  expect(figureOf('a')).not.toBeNull()
  manager.updatePickPet(pet('a', 'me', { time: '0' }))
  expect(figureOf('a')).toBeNull()
  expect(end.mock.calls).toEqual([['a']])
})

const glowingItem = { itemId: '1', dropEffect: 5 } as never

// the owner is 1 for the player's side, -1 for everybody, 0 for others
test.each<[drop: Body<Message<'DropItemBuilder'>>, owner: number]>([
  [{ result: 0, playerId: 'me' }, 0],
  [{ result: 1 }, -1],
  [{ result: 1, playerId: 'x' }, -1],
  [{ result: 1, playerId: 'me' }, 1],
  [{ result: 1, playerId: 'team' }, 1],
  [{ result: 1, playerId: 'guild' }, 1],
])('the owner of a drop with %j', (drop, owner) => {
  vi.spyOn(itemManager, 'getCfgById').mockReturnValue(glowingItem)
  GameAPI.setPlayerValue(ATT.net_teamid, 'team')
  GameAPI.setPlayerValue(ATT.net_guild_id, 'guild')
  manager.addDropItem(message('DropItemBuilder', { id: 'd', chrId: '1', ...drop }))
  expect(valuesOf('d', ATT.net_item_owner)).toEqual([owner])
})

// `net_cloth` is the item's glow, and `net_level` 1 if it has just fallen
test('an item that lies on the map already glows', () => {
  vi.spyOn(itemManager, 'getCfgById').mockReturnValue(glowingItem)
  manager.addDropItem(message('DropItemBuilder', { id: 'd', chrId: '1', result: 1 }))
  expect(valuesOf('d', ATT.net_cloth, ATT.net_level)).toEqual([5, 0])
})

test('an item that falls knows where it comes from, and a setting forbids its glow', () => {
  vi.spyOn(itemManager, 'getCfgById').mockReturnValue(glowingItem)
  changeSetting('blockDrapEffect', 1)
  manager.addDropsItems({ result: 1, list: [message('DropItemBuilder', { id: 'd', startX: 3 })] })
  const values = valuesOf('d', ATT.net_item_owner, ATT.net_special_value, ATT.net_cloth, ATT.net_level)
  expect(values).toEqual([-1, { x: 3, y: 0 }, undefined, 1])
})

test('an item without a row in the tables is left out', () => {
  vi.spyOn(itemManager, 'getCfgById').mockImplementation(id => (id === 'x' ? undefined : glowingItem))
  const list = ['x', '1'].map(item => message('DropItemBuilder', { id: `drop ${item}`, chrId: item }))
  manager.addDropsItems({ result: 1, list })
  expect(figureOf('drop x')).toBeNull()
  expect(figureOf('drop 1')).not.toBeNull()
})

test('`testAddDrop` scatters glowing items around the player', () => {
  DataManager.setTable(
    'EquipCfg',
    Array.from({ length: 400 }, (_, i) => [`${i}`, { itemId: `${i}`, dropEffect: i % 2 } as never]),
  )
  vi.spyOn(itemManager, 'getCfgById').mockReturnValue({ itemId: '1', dropEffect: 5 } as never)
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
  MapManager.testAddDrop()
  const drops = CritterManager.instance.getCritterByType(CritterType.ITEM)
  // the glowing ones among every 25th row
  expect(drops.map(drop => drop.getAttValue(ATT.net_template_id))).toEqual(
    [25, 75, 125, 175, 225, 275, 325, 375].map(String),
  )
})
