import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { ATTACK_MODE, PK_RELATION } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { TimeManager } from '../../core/TimeManager'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { MsgManager } from '../../ui/notices/MsgManager'
import { CritterType } from '../figures/CritterConst'
import { dataOf } from '../figures/CritterData'
import { CritterManager } from '../figures/CritterManager'
import { recorded, recordedOf, useWorld } from '../map/world.fixture'
import { AttrChangeManager } from './AttrChangeManager'
import player from './feature'

useWorld()
useFeatures(player)

type Values = Parameters<typeof dataOf>[0]
const add = (id: string, type: CritterType, values: Values = {}) =>
  CritterManager.instance.addCritter(id, dataOf({ [ATT.net_type]: type, [ATT.net_chrId]: id, ...values }))
/** Receives changed attributes from the server. */
const change = (id: string, values: Partial<Record<ATT, string | number>>) =>
  AttrChangeManager.setPlayerAttr({
    id,
    list: Object.entries(values).map(([att, value]) => ({ att: Number(att), text: String(value) })),
  })
const ownValues = (...atts: ATT[]) => atts.map(att => GameAPI.getPlayerValue<unknown>(att))

// afterwards the light of a new level can appear again
afterEach(() => TimeManager.instance.onFrame(2))

let log: string[]
beforeEach(() => {
  log = []
  vi.spyOn(MsgManager, 'addMsgLog').mockImplementation(
    (text, value) => void log.push(text.replace('%s', String(value))),
  )
})

test('attributes arrive as texts and are stored with their own types', () => {
  // A message without an id is about the player. "null" is an empty text: the player still has no guild.
  change('', {
    [ATT.net_speed]: '250',
    [ATT.menPiaos]: '3,7',
    [ATT.net_teamid]: '42',
    [ATT.net_guild_id]: 'null',
    [ATT.net_yuanshen_useitems]: 'a;b',
  })
  expect(
    ownValues(ATT.net_speed, ATT.menPiaos, ATT.net_teamid, ATT.net_guild_id, ATT.net_yuanshen_useitems),
  ).toEqual([2.5, [3, 7], '42', undefined, 'a;b'])
  const changes = () => Object.keys(recordedOf(EventType.ATTR_CHANGE).at(-1)?.[1] as object).map(Number)
  expect(changes()).toEqual([ATT.net_speed, ATT.net_teamid, ATT.menPiaos, ATT.net_yuanshen_useitems])
  // Only the team changes: the other values are the same as before, and a missing `net_dead` means that he is alive.
  change('me', { [ATT.menPiaos]: '3,7', [ATT.net_speed]: '250', [ATT.net_teamid]: 'null', [ATT.net_dead]: 0 })
  expect(changes()).toEqual([ATT.net_teamid])
  expect(GameAPI.me.teamId).toBe('')
  change('me', { [ATT.net_yuanshen_useitems]: '' })
  expect(ownValues(ATT.net_yuanshen_useitems)).toEqual([''])
})

// the least gains that are animated are 500 coins and 100 charms
test('gained and spent coins and charms are logged, and larger gains are animated', () => {
  /** Returns what was logged, and the gains that were animated. */
  const setAmount = (att: ATT, amount: number) => {
    log = []
    recorded.length = 0
    change('me', { [att]: amount })
    return [log, recordedOf(EventType.FLY_MONEY).map(([, , gain]) => gain)]
  }
  change('me', { [ATT.attr_money]: 1000, [ATT.attr_gold]: 1 })
  expect(setAmount(ATT.attr_money, 1600)).toEqual([[expect.stringContaining('元宝600')], [600]])
  expect(setAmount(ATT.attr_money, 1200)).toEqual([['消耗元宝400'], []])
  expect(setAmount(ATT.attr_gold, 100)).toEqual([[expect.stringContaining('灵符99')], []])
  expect(setAmount(ATT.attr_gold, 200)).toEqual([[expect.stringContaining('灵符100')], [100]])
  expect(GameAPI.selfData).toMatchObject({ money: 1200, gold: 200 })
})

test('a new name also changes the names of the player’s pets and partner', () => {
  DataManager.setTable('FashionPetCfg', [
    ['1', { id: '1', name: '玉龟', res: 1 }],
    ['2', { id: '2', name: '仙鹤', res: 1 }],
  ])
  const addPet = (id: string, owner: string, kind: string) =>
    add(id, CritterType.FOLLOWER, { [ATT.net_owner_id]: owner, [ATT.net_template_id]: kind })
  const pets = [addPet('a', 'me', '1'), addPet('b', 'x', '2')]
  GameAPI.selfPet = add('c', CritterType.PET) as never
  add('x', CritterType.PLAYER)
  change('me', { [ATT.net_name]: 's3.英雄' })
  change('x', { [ATT.net_name]: 's3.别人' })
  expect(GameAPI.selfData).toMatchObject({ origanlName: 's3.英雄', preName: 's3', realName: '英雄' })
  expect([...pets, GameAPI.selfPet].map(pet => pet?.getAttValue(ATT.net_name))).toEqual([
    '英雄的玉龟',
    '别人的仙鹤',
    '英雄的伙伴',
  ])
  expect(recordedOf(EventType.OTHER_NAME_CHANGED)).toEqual([
    [EventType.OTHER_NAME_CHANGED, { id: 'x', newName: '别人' }],
  ])
})

test('only one light appears when several players reach a level within two seconds', () => {
  const players = ['a', 'b', 'c'].map(id => add(id, CritterType.PLAYER))
  const lights = () => players.map(({ effectComps }) => effectComps.has('levelup'))
  change('a', { [ATT.net_level]: 2 })
  TimeManager.instance.onFrame(1.5)
  change('b', { [ATT.net_level]: 2 })
  expect(lights()).toEqual([true, false, false])
  TimeManager.instance.onFrame(1)
  change('c', { [ATT.net_level]: 2 })
  expect(lights()).toEqual([true, false, true])
})

test('each new level opens its systems before the change is reported', () => {
  const open = vi
    .spyOn(sysOpenManager, 'triggerByLv')
    .mockImplementation(level => void recorded.push(['systems open', level]))
  GameAPI.setPlayerValue(ATT.net_level, 100)
  change('me', { [ATT.net_level]: 102 })
  expect(open.mock.calls).toEqual([[101], [102]])
  expect(GameAPI.me.level).toBe(102)
  expect(recordedOf('systems open', EventType.LEVEL_CHANGE)).toEqual([
    ['systems open', 101],
    ['systems open', 102],
    [EventType.LEVEL_CHANGE, 100, 102],
  ])
  change('me', { [ATT.net_level]: 99 })
  expect(open).toHaveBeenLastCalledWith(99)
  // a damaged value doesn't make the loop endless
  open.mockClear()
  change('me', { [ATT.net_level]: 10_000_000 })
  expect(open.mock.calls.length).toBeLessThan(10_000)
})

test('death and revival take effect after all other attributes have been stored', () => {
  const monster = add('m', CritterType.MONSTER, { [ATT.net_hp]: 5 })
  Object.assign(GameAPI.me, { attackTargetId: 'm' })
  change('m', { [ATT.net_dead]: 1, [ATT.net_hp]: 0 })
  expect(monster.isDead()).toBe(true)
  expect(recorded.splice(0)).toEqual([
    [EventType.CRITTER_DEAD, 'm'],
    [EventType.HP_CHANGE, 'm'],
  ])
  expect(GameAPI.me.attackTargetId).toBeNull()
  change('m', { [ATT.net_dead]: 0, [ATT.net_hp]: 9 })
  expect(monster.isDead()).toBe(false)
  expect(monster.getAttValue(ATT.net_hp)).toBe(9)
  expect(recorded[0]).toEqual([EventType.CRITTER_RELIVE, 'm'])
})

test('an enemy who becomes invisible is reported as removed, and as added when he is visible again', () => {
  const data = add('p', CritterType.PLAYER, { [ATT.net_pk_relation]: PK_RELATION.ENEMY }).getData()
  change('p', { [ATT.attr_yinshen]: 1 })
  change('p', { [ATT.attr_yinshen]: 0 })
  expect(recordedOf(EventType.REMOVE_ENEMY)).toEqual([[EventType.REMOVE_ENEMY, 'p']])
  expect(recordedOf(EventType.ADD_ENEMY)).toEqual([[EventType.ADD_ENEMY, data]])
})

test('the companions of an invisible player are invisible too', () => {
  add('p', CritterType.PLAYER)
  const partner = add('a', CritterType.PET, { [ATT.net_owner_id]: 'p' })
  const stranger = add('b', CritterType.PET, { [ATT.net_owner_id]: 'q' })
  const seen = () => [partner, stranger].map(({ node }) => node.active)
  change('p', { [ATT.attr_yinshen]: 1 })
  expect(seen()).toEqual([false, true])
  change('p', { [ATT.attr_yinshen]: 0 })
  expect(seen()).toEqual([true, true])
})

test('relations follow the attack mode and the attributes of both players', () => {
  const { ENEMY, FRIEND, NEUTRAL } = PK_RELATION
  const grown = { [ATT.net_level]: 200, [ATT.net_pk_relation]: NEUTRAL }
  const other = add('p', CritterType.PLAYER, grown)
  const wolf = add('m', CritterType.MONSTER, { [ATT.net_level]: 5 })
  const relation = (mode: ATTACK_MODE, id: string, values: Parameters<typeof change>[1]) => {
    GameAPI.me.attackMode = mode
    change(id, values)
    return other.getAttValue(ATT.net_pk_relation)
  }
  expect(relation(ATTACK_MODE.GOODBAD, 'p', { [ATT.net_pkvalue]: 20 })).toBe(ENEMY)
  expect(relation(ATTACK_MODE.GOODBAD, 'p', { [ATT.net_pkvalue]: 0 })).toBe(NEUTRAL)
  expect(relation(ATTACK_MODE.TEAM, 'p', { [ATT.net_teamid]: 't' })).toBe(ENEMY)
  expect(relation(ATTACK_MODE.TEAM, 'me', { [ATT.net_teamid]: 't' })).toBe(FRIEND)
  change('m', { [ATT.net_group]: 'theirs' })
  expect(wolf.getAttValue(ATT.net_pk_relation)).toBe(ENEMY)
})

test('guards of the player’s new side become friends, and those of the old one enemies', () => {
  const { ENEMY, FRIEND } = PK_RELATION
  const guard = (id: string, group: string, relation: PK_RELATION) =>
    add(id, CritterType.MONSTER, { [ATT.net_group]: group, [ATT.net_pk_relation]: relation })
  GameAPI.setPlayerValue(ATT.net_group, 'a')
  const guards = [guard('a', 'a', FRIEND), guard('b', 'b', ENEMY)]
  // A monster without a side isn't updated. Otherwise this one would become a friend, since it can't be selected.
  guards.push(add('c', CritterType.MONSTER, { [ATT.net_pk_relation]: ENEMY, [ATT.net_not_selected]: true }))
  change('me', { [ATT.net_group]: 'b' })
  expect(guards.map(monster => monster.getAttValue(ATT.net_pk_relation))).toEqual([ENEMY, FRIEND, ENEMY])
})

test('attributes of unknown figures, or of a player without a figure, are ignored', () => {
  change('nobody', { [ATT.net_hp]: 1 })
  GameAPI.self = null
  change('me', { [ATT.net_hp]: 1 })
  expect(recorded).toEqual([])
  expect(ownValues(ATT.net_hp)).toEqual([undefined])
})
